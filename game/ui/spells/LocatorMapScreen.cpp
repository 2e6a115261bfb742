/*
 * Shows the map from above, with the party in the middle and dots on what was found, for a locator
 * spell or for the spyglass. Both calls go through RunAsync, which stores the mode, pushes the
 * screen and waits until it has left the stack. BuildWhileHidden reads that mode to choose the
 * camera's height, the viewport and the way out, then lays the arrow and the dots on the picture.
 * Leave closes the screen, which lets the waiting task end.
 */
#include "game/ui/spells/LocatorMapScreen.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/text/KeyScancode.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/spells/LocatorMarks.hpp"
#include "game/ui/spells/ScreenPart.hpp"
#include "game/ui/travel/map/ViewFromAbove.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/model/rules/MapRules.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

using FieldSpells::LocatorTarget;

constexpr int CloseButton = 18; // also the scan code of its key

// Both are defined here, where ViewFromAbove is a complete type. The header only declares it, and
// the unique_ptr needs the full type to destroy it.
LocatorMapScreen::LocatorMapScreen() = default;
LocatorMapScreen::~LocatorMapScreen() = default;

Task<> LocatorMapScreen::LocateAsync(LocatorTarget target)
{
    // Without a target there is nothing to look for, so the task ends without opening a map.
    if (target != LocatorTarget::None)
        co_await RunAsync(target, false);
}

Task<> LocatorMapScreen::LookThroughSpyglassAsync()
{
    constexpr int sound = 59;
    _needs->Sounds->Cue(sound);
    co_await RunAsync(LocatorTarget::Valuables, true);
}

Task<> LocatorMapScreen::RunAsync(LocatorTarget target, bool isSpyglass)
{
    // An open map keeps its mode. Its viewport and exits were built for the old values, and Place
    // and OnDirection would disagree with the picture if _isSpyglass changed now.
    if (!IsActiveAndEnabled()) {
        _target = target;
        _isSpyglass = isSpyglass;
    }
    const ScreenPtr self = Self();
    co_await _needs->Navigator->PushOver(self);
    co_await _needs->Navigator->WhenOffStackAsync(self);
}

void LocatorMapScreen::Leave()
{
    // Nobody waits for the closing here; RunAsync notices it when the screen is off the stack.
    Forget(_needs->Navigator->Close(*this));
}

void LocatorMapScreen::BuildWhileHidden()
{
    constexpr int spyglassPercent = 98;
    const auto zone = _needs->World->Zone();
    if (!zone)
        return;
    const Rect place = Place();
    // With a MapMaxZ of 2000 the spyglass looks from 2000 * 98 / 100 = 1960. The multiplication
    // comes first, since 98 / 100 alone would be 0 in whole numbers.
    const std::int64_t height = _isSpyglass ? zone->MapMaxZ * spyglassPercent / 100 : zone->MapMaxZ;
    // Gets the size of Place, which MarkTargets uses again to turn the view's fractions into
    // pixels.
    _above = std::make_unique<ViewFromAbove>(_needs->World, Vec2{place.width, place.height});
    _above->Look(ViewFromAbove::OverParty(_needs->Session->Place, height));
    auto [picture, shown] = _needs->Pieces->ShowWorld(Root(), place);
    _picture = std::move(shown);
    if (_isSpyglass || !OldTemplate().TryGetElementRect(CloseButton)) // a damaged copy may lack the exit
        Root()->On<Ui::PointerDown>([this](Ui::PointerDown&) { Leave(); }, Ui::Phase::Down);
    if (_isSpyglass) {
        OldTemplate().SetEntryState(CloseButton, false, false);
    } else if (const auto table = _needs->Resources->Load<const Sprite>("CAST.SCX")) {
        constexpr float tableEnd = 676;
        // Takes the upper 676 rows of the picture over its full width.
        ScreenPart::Lay(*Stage(), *table, {0, 0, 1600, tableEnd});
    }
    // Covers the enhanced screen beneath, which is larger than the map.
    if (GameOptions::IsOn(_isSpyglass ? EnhancedFeature::Inventory : EnhancedFeature::Casting)) {
        Root()->SetClass("enhanced-backdrop");
        Root()->Style().BackgroundImage(_needs->Art->Find("marble"));
    }
    MarkParty(*picture);
    MarkTargets(*picture); // drawn over the party's arrow, which would hide what is near
}

Rect LocatorMapScreen::Place() const
{
    return _isSpyglass ? FieldSpells::SpyglassViewport : FieldSpells::LocatorViewport;
}

void LocatorMapScreen::OnDisable()
{
    _picture.End();
    _above = nullptr;
}

/// The party is always in the middle, since the camera hangs over it.
void LocatorMapScreen::MarkParty(Ui::Element& picture) const
{
    // The arrow turns by the choice of its icon; the element itself isn't rotated.
    const int icon = OverheadMapMarker::IconIndexFor(_needs->Session->Place.Rotation, GameOptions::NorthUpMap());
    const auto arrow = Ui::Inert<ArchiveImage>(_needs->Resources, fmt::format("MAPICONS.BMX#{}", icon));
    arrow->SetName("OrvMapMarker");
    // Left and Top put the arrow's corner in the middle, and the shift by half its own size then
    // centres it, whatever the icon's size.
    arrow->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Percent(50))
        .Top(Ui::Percent(50))
        .Translate(Ui::Percent(-50), Ui::Percent(-50));
    picture.Add(arrow);
}

void LocatorMapScreen::MarkTargets(Ui::Element& picture) const
{
    const Rect size = Place();
    for (const Vec3 target : LocatorMarks::Find(*_needs->Session, *_needs->World->Scene(), _target)) {
        // A target without a place in the picture is skipped. The place is a fraction, so 0.25
        // across a viewport 400 wide becomes 100 pixels.
        if (const auto place = _above->InPicture(target))
            LocatorMarks::AddDot(picture, {place->x * size.width, place->y * size.height}, {size.width, size.height});
    }
}

/// The exit is all that can be chosen.
void LocatorMapScreen::PrimaryAction(int)
{
    Leave();
}

Task<> LocatorMapScreen::SecondaryAction(int actionId)
{
    constexpr int whatItDoes = 236;
    if (actionId == CloseButton)
        co_await _needs->Dialogs->ShowById(whatItDoes, Left());
}

bool LocatorMapScreen::OnDirection(NavDirection, bool)
{
    // A direction closes the spyglass and counts as handled. The spell's map stays open and
    // returns false.
    if (_isSpyglass)
        Leave();
    return _isSpyglass;
}

void LocatorMapScreen::OnText(char32_t letter)
{
    if (KeyScancode::Of(letter) == CloseButton)
        Leave();
}

} // namespace Quillmere
