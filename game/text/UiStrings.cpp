#include "game/text/UiStrings.hpp"

#include "engine/base/ProcessWide.hpp"

namespace Quillmere::UiStrings {

/// All catalogues that were set, the current one last. Texts of the others may still be in use.
static constinit ProcessWide<std::vector<std::shared_ptr<const UiStringCatalog>>> _catalogs;

std::shared_ptr<const UiStringCatalog> Catalog()
{
    return _catalogs->empty() ? UiStringCatalog::Embedded() : _catalogs->back();
}

void SetCatalog(std::shared_ptr<const UiStringCatalog> catalog)
{
    const auto same = std::ranges::find_if(*_catalogs, [&](const auto& known) { return *known == *catalog; });
    if (same == _catalogs->end())
        _catalogs->push_back(std::move(catalog));
    else
        std::rotate(same, same + 1, _catalogs->end());
}

std::string Get(std::string_view key)
{
    return Catalog()->Get(key);
}

} // namespace Quillmere::UiStrings
