/*
 * Turns an actor's number into the key of his portrait and lays that picture on a UI element,
 * sized to fit it. The old picture is taken off first, so that each early return leaves no face
 * behind.
 */
#include "game/dialogue/overlay/ActorFaceView.hpp"

#include "engine/ui/Element.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/log/Logger.hpp"
#include "game/resources/PaletteMapping.hpp"

namespace Quillmere {

std::string ActorFaceView::KeyOf(const Portrait& portrait)
{
    const std::string file = ActorFaceCache::BitmapNameFor(portrait.ActorNumber, portrait.IsAlternate);
    // The palette is part of the key, so one face shown with two palettes has two keys.
    return PaletteMapping::WithHostPalette(file + "#0", portrait.HostPalette);
}

bool ActorFaceView::Apply(const Ui::ElementPtr& host, const Portrait& portrait,
                          const std::shared_ptr<IResourceProviderService>& pictures)
{
    host->Style().BackgroundImage(Ui::Unset);
    const std::string key = KeyOf(portrait);
    // An actor without a face is an ordinary case and logs nothing. The warning below is for a
    // picture that is listed but doesn't load.
    if (!HasFace(portrait.ActorNumber) || !pictures->Contains<Sprite>(key))
        return false;
    const auto sprite = pictures->Load<const Sprite>(key);
    if (!sprite) {
        Logger("ActorFaceView").LogWarning("ActorFaceView: portrait {Key} did not load; the face is left empty.", key);
        return false;
    }
    const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
    host->Style()
        .BackgroundImage(Ui::Picture(*sprite))
        .BackgroundSize(Ui::BackgroundSize::Contain)
        .BackgroundPosition(Ui::Percent(50), Ui::Percent(50))
        .Width(Ui::Px(size.x))
        .Height(Ui::Px(size.y));
    return true;
}

} // namespace Quillmere
