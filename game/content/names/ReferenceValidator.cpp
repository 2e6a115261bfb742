/*
 * Looks up the target of each reference and returns copies of those that lead nowhere, in the
 * order given.
 */
#include "game/content/names/ReferenceValidator.hpp"

namespace Quillmere {

std::vector<BrokenReference> ReferenceValidator::Validate(const std::map<std::string, std::set<std::string>>& catalogs,
                                                          std::span<const ContentReference> references)
{
    std::vector<BrokenReference> broken;
    for (const ContentReference& reference : references) {
        const auto keys = catalogs.find(reference.TargetCatalog);
        // An unknown catalogue breaks a reference too. It must be tested first, because there is
        // no key set to look into.
        if (keys == catalogs.end() || !keys->second.contains(reference.TargetKey))
            broken.push_back(reference);
    }
    return broken;
}

} // namespace Quillmere
