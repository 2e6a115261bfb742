#pragma once

#include <exception>
#include <string>
#include <typeinfo>

namespace Quillmere {

/// The name with its namespaces and outer classes, without template arguments: "Quillmere.Errors.NotFound".
std::string FullNameOf(const std::type_info&);

/// The error's type and sentence: "Quillmere.Errors.NotFound: No such door."
std::string Describe(const std::exception_ptr&);
/// Describes the error, and below it each error that led to it.
std::string DescribeWithCauses(std::exception_ptr);

} // namespace Quillmere
