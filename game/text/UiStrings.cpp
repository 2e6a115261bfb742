#include "game/text/UiStrings.hpp"

#include "engine/base/ProcessWide.hpp"

namespace Quillmere::UiStrings {

static constinit ProcessWide<std::shared_ptr<const UiStringCatalog>> _current;

const std::shared_ptr<const UiStringCatalog>& Catalog()
{
    if (!*_current)
        *_current = UiStringCatalog::Embedded();
    return *_current;
}

void SetCatalog(std::shared_ptr<const UiStringCatalog> catalog)
{
    *_current = std::move(catalog);
}

std::string Get(std::string_view key)
{
    return Catalog()->Get(key);
}

} // namespace Quillmere::UiStrings
