/*
 * Fetches pictures by key, at most once for each that is found, and hands them to a painter.
 */
#include "game/ui/inventory/look/ItemPictures.hpp"

#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

auto ItemPictures::Load(const std::string& key) -> Picture
{
    if (const auto found = _kept.find(key); found != _kept.end())
        return found->second;
    Picture picture = _resources->Load<const Sprite>(key);
    // A missing picture isn't remembered, so it is looked for again next time; Show then leaves
    // the element as it was.
    if (picture)
        _kept.emplace(key, picture);
    return picture;
}

void ItemPictures::Show(Ui::Element& on, const std::string& key, const Painter& paint)
{
    if (const Picture picture = Load(key))
        paint(on, *picture);
}

} // namespace Quillmere
