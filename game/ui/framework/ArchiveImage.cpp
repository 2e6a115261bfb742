/*
 * Shows a sprite as the background of the element. Loading waits for the Attached event, and
 * SetAddress loads at once only while the element is on a panel; otherwise the new address waits
 * for the next attachment.
 */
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
    // The same address isn't tried again here, even if its load failed.
    if (address == _address)
        return;
    _address = std::move(address);
    if (Host())
        Load();
}

void ArchiveImage::Load()
{
    const auto sprite = _address.empty() ? nullptr : _resources->Load<const Sprite>(_address);
    if (!sprite && !_address.empty())
        Log("").Write(LogLevel::Error, WhenMissing.empty()
                                           ? fmt::format("ArchiveImage: failed to load sprite '{}'.", _address)
                                           : WhenMissing);
    // A failed load or an empty address clears the earlier picture, but width and height stay as
    // they were.
    Style().BackgroundImage(sprite ? Ui::Picture(*sprite) : Ui::Picture());
    if (sprite && _size == Size::OfImage) {
        const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
        Style().Width(Ui::Px(size.x)).Height(Ui::Px(size.y));
    }
}

} // namespace Quillmere
