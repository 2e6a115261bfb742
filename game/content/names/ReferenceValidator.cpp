#include "game/content/names/ReferenceValidator.hpp"

namespace Quillmere {

std::vector<BrokenReference> ReferenceValidator::Validate(const std::map<std::string, std::set<std::string>>& catalogs,
                                                          std::span<const ContentReference> references)
{
    std::vector<BrokenReference> broken;
    for (const auto& [from, catalog, key] : references) {
        const auto keys = catalogs.find(catalog);
        if (keys == catalogs.end() || !keys->second.contains(key))
            broken.push_back({from, catalog, key});
    }
    return broken;
}

} // namespace Quillmere
