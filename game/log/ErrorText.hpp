#pragma once

#include <exception>
#include <string>
#include <typeinfo>

namespace Quillmere {

/// The name with its namespaces and outer classes, without template arguments: "Quillmere.Errors.NotFound".
std::string FullNameOf(const std::type_info&);

/// The error's type and sentence: "Quillmere.Errors.NotFound: No such door."
std::string Describe(const std::exception_ptr&);
/// Adds the errors that led to this one, each on a line of its own.
std::string DescribeWithCauses(std::exception_ptr);

} // namespace Quillmere
