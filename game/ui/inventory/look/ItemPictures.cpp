#include "game/ui/inventory/look/ItemPictures.hpp"

#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

auto ItemPictures::LoadAsync(std::string key) -> Task<Picture>
{
    if (const auto found = _kept.find(key); found != _kept.end())
        co_return found->second;
    Picture picture = co_await _resources->LoadAssetAsync<const Sprite>(key);
    if (picture)
        _kept.emplace(key, picture);
    co_return picture;
}

void ItemPictures::Show(const Ui::ElementPtr& on, std::string key, Painter paint)
{
    if (const auto found = _kept.find(key); found != _kept.end())
        paint(*on, *found->second);
    else
        Forget(ShowAsync(on, std::move(key), std::move(paint)));
}

Task<> ItemPictures::ShowAsync(Ui::ElementPtr on, std::string key, Painter paint)
{
    if (const Picture picture = co_await LoadAsync(std::move(key)))
        paint(*on, *picture);
}

} // namespace Quillmere
