#include "game/ui/inventory/look/ItemPictures.hpp"

#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

auto ItemPictures::Load(std::string key) -> Picture
{
    if (const auto found = _kept.find(key); found != _kept.end())
        return found->second;
    Picture picture = _resources->Load<const Sprite>(key);
    if (picture)
        _kept.emplace(key, picture);
    return picture;
}

void ItemPictures::Show(const Ui::ElementPtr& on, std::string key, Painter paint)
{
    if (const Picture picture = Load(std::move(key)))
        paint(*on, *picture);
}

} // namespace Quillmere
