#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// A key that names a key of another catalogue.
struct ContentReference {
    std::string FromKey;
    std::string TargetCatalog;
    std::string TargetKey;

    bool operator==(const ContentReference&) const = default;
};
BOOST_DESCRIBE_STRUCT(ContentReference, (), (FromKey, TargetCatalog, TargetKey))

using BrokenReference = ContentReference; // to something that isn't there

namespace ReferenceValidator {

/// The references that lead nowhere, in their order. `catalogs` holds the keys of each catalogue.
std::vector<BrokenReference> Validate(const std::map<std::string, std::set<std::string>>& catalogs,
                                      std::span<const ContentReference> references);

} // namespace ReferenceValidator

} // namespace Quillmere
