/*
 * Shows the party's heading by sliding two copies of one card behind a window that clips them.
 * Build sets them up and has Refresh repeated, which moves them only when the heading has changed.
 * Without the card's picture nothing is built.
 */
#include "game/ui/travel/pieces/CompassView.hpp"

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"

namespace Quillmere {

CompassView::~CompassView()
{
    // Also ends the repeated Refresh, which uses this object.
    if (_window)
        _window->Remove();
}

void CompassView::Build(Ui::Element& stage, Rect place)
{
    constexpr float seenDegrees = 43.6f;
    const auto card = _resources->Load<const Sprite>("COMPASS.BMX#0");
    if (!card)
        return;
    // The card covers the full circle, the window 43.6 degrees of it: a window 436 wide needs a
    // card of 3600.
    _width = place.width * 360 / seenDegrees;
    _window = Ui::Inert("OrvCompassWindow");
    PlaceAt(*_window, place).Overflow(Ui::Overflow::Hidden);
    for (Ui::ElementPtr& strip : _cards) {
        strip = Ui::Inert("OrvCompassStrip");
        strip->Style()
            .Position(Ui::Position::Absolute)
            .Top(Ui::Px(0))
            .Width(Ui::Px(_width))
            .Height(Ui::Px(place.height))
            .BackgroundImage(Ui::Picture(*card))
            .BackgroundSize(Ui::Px(_width), Ui::Px(place.height));
        _window->Add(strip);
    }
    stage.Add(_window);
    Refresh();
    _window->Every({}, [this] { Refresh(); }); // ends when the window is removed
}

void CompassView::Refresh()
{
    const int heading = static_cast<std::uint16_t>(_session->Place.Rotation);
    if (std::exchange(_heading, heading) == heading)
        return;
    // Stays below the card's width, so the second copy fills the gap behind the first. With a
    // width of 3600, heading 16384 gives 2700: the cards start at -2700 and 900. Heading 0 gives
    // 0, through fmod.
    const float offset = std::fmod(_width - static_cast<float>(heading) / 65536 * _width, _width);
    _cards[0]->Style().Left(Ui::Px(-offset));
    _cards[1]->Style().Left(Ui::Px(_width - offset));
}

} // namespace Quillmere
