#include "game/ui/framework/ArchiveImage.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"

namespace Quillmere {

ArchiveImage::ArchiveImage(std::shared_ptr<IResourceProviderService> resources, std::string address, Size size)
    : _resources(std::move(resources)), _address(std::move(address)), _size(size)
{
    Style().BackgroundSize(Ui::BackgroundSize::Contain).BackgroundPosition(Ui::Percent(50), Ui::Percent(50));
    On<Ui::Attached>([this](Ui::Attached&) { Load(); });
}

void ArchiveImage::SetAddress(std::string address)
{
    if (address == _address)
        return;
    _address = std::move(address);
    if (Host())
        Load();
}

void ArchiveImage::Load()
{
    if (_address.empty())
        Style().BackgroundImage(Ui::Picture());
    else
        Forget(ShowAsync(_address));
}

Task<> ArchiveImage::ShowAsync(std::string address)
{
    const auto sprite = co_await _resources->LoadAssetAsync<const Sprite>(address);
    if (address != _address)
        co_return;
    if (!sprite)
        Log("").Write(LogLevel::Error, WhenMissing.empty()
                                           ? fmt::format("ArchiveImage: failed to load sprite '{}'.", address)
                                           : WhenMissing);
    Style().BackgroundImage(sprite ? Ui::Picture(*sprite) : Ui::Picture());
    if (sprite && _size == Size::OfImage) {
        const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
        Style().Width(Ui::Px(size.x)).Height(Ui::Px(size.y));
    }
}

} // namespace Quillmere
