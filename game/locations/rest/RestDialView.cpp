/*
 * Draws the sundial: a stone for each clock entry and the needle's shadow as a triangle. The
 * constructor places the elements once, and later calls only change the pictures on the stones and
 * the tip of the shadow. The shadow is cut from a darkened picture if there is one, and is
 * otherwise filled with a flat colour. Without dial data nothing is created, and both updating
 * methods then do nothing.
 */
#include "game/locations/rest/RestDialView.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/locations/CampDial.hpp"
#include "game/records/rules/EncampData.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

/// The needle's shadow, a triangle. The element covers the whole stage, so that its points are canonical.
class RestDialView::Shadow final : public Ui::Element {
public:
    Shadow(std::shared_ptr<const EncampData> dial, ShadedPicture shaded, Rgba ink)
        : Element("OrvRestDialShadow"), _dial(std::move(dial)), _shaded(std::move(shaded)), _ink(ink)
    {
        // The element covers the whole stage and would otherwise catch the pointer meant for what
        // lies below it.
        SetPicking(Ui::Picking::Ignore);
        Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
        OnPaint([this](Ui::Painter& to) { Paint(to); });
    }

    void SetTime(int ticksOfDay)
    {
        // The time picks one of the needle's entries, so the shadow moves in steps, and times with
        // the same entry need no repaint.
        const int tip = EncampDial::ShadowArcPointFor(ticksOfDay);
        if (std::exchange(_tip, tip) != tip)
            Repaint();
    }

private:
    Vec2 PointAt(int entry) const
    {
        const EncampPoint& point = _dial->NeedleEntries[entry];
        return {static_cast<float>(point.X), static_cast<float>(point.Y)};
    }

    void Paint(Ui::Painter& to) const
    {
        // Covers the -1 from before the first `SetTime` as well as an entry past the end.
        // `std::cmp_greater_equal` compares the signed index with the unsigned size correctly.
        if (_tip < 0 || std::cmp_greater_equal(_tip, _dial->NeedleEntries.size()))
            return;
        const Vec2 corners[] = {PointAt(EncampDial::ShadowApexEntry), PointAt(EncampDial::ShadowPivotEntry),
                                PointAt(_tip)};
        if (_shaded.Texture) {
            Ui::Vertex vertices[3];
            // Texture coordinates are the corner's place within the shaded area, from 0 to 1. With
            // an area that starts at x = 400 and is 200 wide, a corner at 500 gets 0.5. The dark
            // picture thus lies exactly over the lit one.
            for (std::size_t i = 0; i < 3; i++)
                vertices[i] = {corners[i],
                               {(corners[i].x - _shaded.Area.x) / _shaded.Area.width,
                                (corners[i].y - _shaded.Area.y) / _shaded.Area.height}};
            constexpr std::uint16_t triangle[] = {0, 1, 2};
            return to.Mesh(vertices, triangle, Ui::Picture(_shaded.Texture));
        }
        to.Begin();
        to.Move(corners[0]);
        to.Line(corners[1]);
        to.Line(corners[2]);
        to.Close();
        to.Fill(_ink);
    }

    const std::shared_ptr<const EncampData> _dial;
    const ShadedPicture _shaded;
    const Rgba _ink;
    int _tip = -1;
};

RestDialView::RestDialView(Ui::Element& layer, RestArt art, ShadedPicture shaded) : _art(std::move(art))
{
    if (!_art.Dial)
        return;
    _shadow = std::make_shared<Shadow>(_art.Dial, std::move(shaded),
                                       PaletteColors::ResolvePen(_art.Pens.get(), EncampDial::ShadowPen, Black));
    // Goes into the layer ahead of the stones.
    layer.Add(_shadow);
    for (const EncampPoint& corner : _art.Dial->ClockEntries) {
        const auto stone = Ui::Inert(fmt::format("camp_stone_{}", _stones.size()));
        PlaceAt(*stone, static_cast<float>(corner.X), static_cast<float>(corner.Y));
        layer.Add(stone);
        _stones.push_back(stone);
    }
}

void RestDialView::ShowHours(const Hours& hours)
{
    // A stone's index is its hour of the day, so the order of `ClockEntries` matters.
    for (std::size_t hour = 0; hour < _stones.size(); hour++) {
        const int icon = EncampDial::IconFor(static_cast<int>(hour), hours.Now, hours.Highlighted, hours.SpanStart,
                                             hours.SpanEnd, hours.Target);
        const auto& picture = _art.Stones.at(icon);
        // A stone whose picture is missing keeps what it showed before.
        if (!picture)
            continue;
        const Vec2 size = SpriteDisplay::DisplaySize(*picture);
        // The size follows the picture at each change, while the upper left corner stays where the
        // constructor put it.
        _stones[hour]->Style().Width(Ui::Px(size.x)).Height(Ui::Px(size.y));
        SpriteBackground::SetNativeSizeTopLeft(*_stones[hour], *picture);
    }
}

void RestDialView::ShowTime(int ticksOfDay)
{
    if (_shadow)
        _shadow->SetTime(ticksOfDay);
}

} // namespace Quillmere
