/*
 * Keeps the touch buttons and the enhanced layout in step with the Moment that the screen passes
 * to Refresh, and turns a long press into an action id. Refresh settles first whether the layout
 * exists, since the place of the arrows depends on it, then updates the buttons, the layout and
 * the camera's lens. `_followsTalk`, `_keepsOld` and `_sight` carry over from one frame to the
 * next. TakeHeldPlace reads the press that the touch buttons recorded.
 */
#include "game/ui/travel/TravelDisplay.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

#include <charconv>

namespace Quillmere {

/// "imagebutton_24" gives 24.
static std::optional<int> PlaceNamed(std::string_view name)
{
    for (const std::string_view kind : {"hotspot_", "imagebutton_", "toggle_"}) {
        int place = 0;
        if (!name.starts_with(kind))
            continue;
        const auto [end, error] = std::from_chars(name.begin() + kind.size(), name.end(), place);
        // The number has to reach the end of the name: "toggle_7b" stops at the b and "toggle_"
        // has no digits, so both give nothing.
        if (error == std::errc() && end == name.end())
            return place;
    }
    return {};
}

/// The action id of the place in which an element lies. Unset for elements of other screens, such as a fight's buttons.
static std::optional<int> PlaceAround(const Ui::Element* element, const Ui::Element& documentRoot)
{
    std::optional<int> place;
    for (; element && element != &documentRoot; element = element->Parent()) {
        // The innermost place wins. The climb goes on even so, because it must still show that the
        // element lies under this root.
        if (!place)
            place = PlaceNamed(element->Name());
    }
    // Null here means that the climb ran past the top without meeting the root, or that there was
    // no element at all.
    return element ? place : std::nullopt;
}

// `_root` is declared before `_fingers`, which is built from it: keep that order. `_buttons` is a
// reference, so the caller's object must outlive this one.
TravelDisplay::TravelDisplay(const Needs& needs, const EnhancedHudLayout::Buttons& buttons, Ui::ElementPtr documentRoot,
                             Ui::ElementPtr world)
    : _needs(needs), _buttons(buttons), _root(std::move(documentRoot)), _world(std::move(world)),
      _fingers(needs.Fingers, _root, CanonicalStage::GetOrCreate(_root))
{
}

void TravelDisplay::Refresh(const Moment& moment)
{
    ShowLayout(moment);
    // What a dialogue has hidden doesn't flash up when a town, a fight or another screen follows it.
    const bool isTalk = !moment.HasKeys && _needs.Layout.Session->Talk.DialogsPlaying > 0;
    // Once set, this holds after the dialogue has closed, until the player leads the party or a
    // fight begins.
    _followsTalk = isTalk || (_followsTalk && !moment.IsLed && !moment.InFight);
    _fingers.Refresh({.InFight = moment.InFight,
                      .IsEnhancedFight = moment.IsEnhancedFight,
                      .BandTop = _layout ? std::optional(EnhancedTravelLayout().TouchPadBandTop) : std::nullopt,
                      .FollowsTalk = _followsTalk});
    if (_layout)
        _layout->Refresh(moment.HasKeys && !_followsTalk);
    const Vec2 sight = _needs.Layout.Viewport->Sight();
    if (moment.ArenaIsShown)
        _sight = {}; // a fight has a lens of its own
    else if (std::exchange(_sight, sight) != sight)
        _needs.World->RefreshTravelFov();
}

void TravelDisplay::ShowLayout(const Moment& moment)
{
    if (!GameOptions::IsOn(EnhancedFeature::FullScreenTravel) || moment.ArenaIsShown) {
        _layout = nullptr;
    } else if (!_layout && !_keepsOld) {
        _layout = EnhancedHudLayout::TryShow(_needs.Layout, _buttons, _root, _world);
        // After one failure the old look stays, or the attempt would be repeated in each frame.
        _keepsOld = !_layout;
    }
}

std::optional<int> TravelDisplay::TakeHeldPlace()
{
    constexpr float slip = 20;
    TouchPress press = _fingers.Press();
    // Distances are scaled so that the limit of 1 in `_hold` means the finger's slack, but at
    // least 20. With a slack of 8, a slip of 30 becomes 1.5 and is too far.
    press.Position = press.Position / std::max(slip, _root->Host()->FingerSlack());
    if (!_hold.Tick(press, FrameLoop::Current().Now().realSeconds))
        return {};
    const auto place = PlaceAround(_fingers.PressTarget().get(), *_root);
    if (!place || !TouchInputState::LongPressApplies(*place))
        return {};
    // Set after both checks, so that a hold which isn't taken here leaves the click alone.
    _needs.Fingers.Touch->SuppressSelectFor = place;
    return place;
}

} // namespace Quillmere
