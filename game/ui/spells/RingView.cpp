/*
 * Draws the ring of power positions and keeps its icons current. The constructor lays one element
 * per position, while Rest, ShowPowers and FillAsync each supply a rule that gives a position its
 * icon. Show applies the rule and remembers the result, so only places whose icon has changed are
 * drawn again.
 */
#include "game/ui/spells/RingView.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Inert.hpp"
#include "game/ui/spells/CastRingLayout.hpp"

namespace Quillmere {

using namespace CastRingLayout;

RingView::RingView(Ui::Element& ground, std::shared_ptr<const CastRing> ring, Look look)
    : _ring(std::move(ring)), _look(std::move(look))
{
    for (const RingPosition& position : Positions()) {
        const auto place = Ui::Inert(fmt::format("ring_{}", _places.size()));
        place->SetClass("cast-ring-icon");
        PlaceAt(*place, static_cast<float>(position.X + IconDrawOffsetX),
                static_cast<float>(position.Y + IconDrawOffsetY));
        ground.Add(place);
        _places.push_back(place);
    }
    // Stands for nothing drawn yet, so the first Show draws each place whose icon isn't -1 itself.
    _icons.assign(_places.size(), -1);
}

std::span<const RingPosition> RingView::Positions() const
{
    return _ring ? std::span(_ring->Positions) : std::span<const RingPosition>();
}

void RingView::Show(const std::function<int(int position)>& iconOf)
{
    for (std::size_t i = 0; i < _places.size(); i++) {
        const int icon = iconOf(static_cast<int>(i));
        if (std::exchange(_icons[i], icon) != icon)
            _look(*_places[i], static_cast<int>(i), icon);
    }
}

void RingView::Rest()
{
    Show([](int) { return RestingIcon; });
}

void RingView::ShowPowers(const PowerRange& powers, int pointedAt, bool marksChosen)
{
    Show([&](int position) {
        // The order decides. With pointedAt 5 and marksChosen, position 5 gets the hover icon, 0
        // to 4 look chosen, and from 6 on the affordable band counts. With -1 only the band is
        // left.
        if (position == pointedAt)
            return SliderHoverIcon;
        if (marksChosen && position < pointedAt)
            return ChosenIcon;
        const bool isAffordable = IsInAffordableBand(position, powers.Minimum, powers.Maximum);
        return IconFor(isAffordable ? SliderFilledIcon : SliderRingIcon, position);
    });
}

Task<> RingView::FillAsync(PowerRange powers, std::function<bool()> goesOn)
{
    constexpr double framesPerSecond = 70;
    const double start = FrameLoop::Current().Now().realSeconds;
    for (int frame = 0; frame < FillFrameCount(powers.Maximum) && goesOn();) {
        Show([&](int position) { return FillIconAt(frame, position, powers.Minimum); });
        co_await NextUpdate();
        const double seconds = FrameLoop::Current().Now().realSeconds - start;
        // Half a second after the start this is frame 35, so slow updates skip frames. The + 1
        // moves the filling on even when less than a frame's time has passed.
        frame = std::max(frame + 1, static_cast<int>(seconds * framesPerSecond));
    }
}

} // namespace Quillmere
