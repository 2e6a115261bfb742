#include "game/ui/inventory/look/ItemPictures.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"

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

static void Paint(Ui::Element& on, const Sprite& picture, Ui::Length x, Ui::Length y)
{
    const Vec2 size = SpriteDisplay::DisplaySize(picture);
    on.Style()
        .BackgroundImage(Ui::Picture(picture))
        .BackgroundSize(Ui::Px(size.x), Ui::Px(size.y))
        .BackgroundPosition(x, y);
}

void ItemPictures::Show(const Ui::ElementPtr& on, std::string key, Ui::Length x, Ui::Length y)
{
    if (const auto found = _kept.find(key); found != _kept.end())
        Paint(*on, *found->second, x, y);
    else
        Forget(ShowAsync(on, std::move(key), x, y));
}

Task<> ItemPictures::ShowAsync(Ui::ElementPtr on, std::string key, Ui::Length x, Ui::Length y)
{
    if (const Picture picture = co_await LoadAsync(std::move(key)))
        Paint(*on, *picture, x, y);
}

} // namespace Quillmere
