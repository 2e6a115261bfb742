#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// An entry that refers to an entry of another catalogue.
struct ContentReference {
    std::string FromKey;
    std::string TargetCatalog;
    std::string TargetKey;

    bool operator==(const ContentReference&) const = default;
};
BOOST_DESCRIBE_STRUCT(ContentReference, (), (FromKey, TargetCatalog, TargetKey))

using BrokenReference = ContentReference;

namespace ReferenceValidator {

/// The references whose target doesn't exist. `catalogs` has the keys of each catalogue. Unused.
std::vector<BrokenReference> Validate(const std::map<std::string, std::set<std::string>>& catalogs,
                                      std::span<const ContentReference> references);

} // namespace ReferenceValidator

} // namespace Quillmere
