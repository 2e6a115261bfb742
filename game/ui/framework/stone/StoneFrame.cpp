/*
 * Keeps a painted stone frame and a set of straps as children of a host element. Draw turns the
 * wanted place into a Shape, compares it with the last one and has StonePainter paint new pieces
 * only when they differ. Straps are separate: callers collect spots with AddSides and AddMiddle
 * and pass the whole list to Strap. Around connects these steps to the layout changes of a sheet.
 */
#include "game/ui/framework/stone/StoneFrame.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/Texture.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/StonePainter.hpp"

namespace Quillmere {

StoneFrame::StoneFrame(std::shared_ptr<EnhancedArt> art, Ui::ElementPtr host, Ui::ElementPtr under)
    : _art(std::move(art)), _host(std::move(host)), _under(std::move(under))
{
}

std::shared_ptr<StoneFrame> StoneFrame::Around(std::shared_ptr<EnhancedArt> art, const Ui::ElementPtr& sheet)
{
    constexpr float band = 24;
    const auto frame = std::make_shared<StoneFrame>(std::move(art), sheet->Parent()->shared_from_this(), sheet);
    // The sheet owns this callback and the frame holds the sheet, so a strong pointer here would
    // make a cycle that keeps both alive. Once the caller drops the frame, the lock gives null and
    // the callback does nothing.
    sheet->On<Ui::GeometryChanged>([at = sheet.get(), kept = std::weak_ptr(frame)](Ui::GeometryChanged&) {
        const auto frame = kept.lock();
        const Rect box = at->Layout().box;
        if (!frame || !(box.width > 0))
            return;
        // The band lies outside the sheet: a box at 100, 50 of 400 x 300 gives an outer rectangle
        // at 76, 26 of 448 x 348.
        const Rect outer{box.x - band, box.y - band, box.width + 2 * band, box.height + 2 * band};
        std::vector<Spot> spots;
        AddSides(spots, outer, band, {});
        frame->Draw(outer, band);
        frame->Strap(spots, band);
    });
    return frame;
}

void StoneFrame::Draw(const Rect& outer, float band, std::optional<Bar> bar)
{
    constexpr float margin = StonePainter::Margin;
    if (!_frame) {
        _frame = Ui::Inert("enhanced_stone_frame");
        const auto children = _host->Children();
        // A null `under` isn't found among the children, so the index equals their count and the
        // frame goes in last, above them all.
        const auto above = std::ranges::find(children, _under);
        _host->Insert(static_cast<std::size_t>(above - children.begin()), _frame);
    }
    const float density = _host->Host() ? _host->Host()->PixelsPerUnit() : 1;
    // The density is part of the shape, so a window with finer pixels causes a new painting even
    // when the place is unchanged.
    const Shape shape{outer, band, bar, std::clamp(density, 0.5f, 3.f)};
    if (_drawn == shape)
        return;
    // Noted before the picture is looked up: without the stone, the frame stays empty and further
    // calls with the same shape return early.
    _drawn = shape;
    const TexturePtr stone = _art->Find("slab");
    // The element is larger than the stone by the margin on each side, because the painter
    // measures its pieces from the corner of the shadow's margin.
    PlaceAt(*_frame, {outer.x - margin, outer.y - margin, outer.width + 2 * margin, outer.height + 2 * margin});
    _frame->Clear();
    if (!stone)
        return;
    for (StonePainter::Piece& painted : StonePainter::Paint(shape, stone->Pixels())) {
        const auto piece = Ui::Inert();
        PlaceAt(*piece, painted.Place)
            .BackgroundSize(Ui::Percent(100), Ui::Percent(100))
            .BackgroundImage(std::make_shared<Texture>("stone frame", std::move(painted.Picture),
                                                       TextureKind{.filter = Filter::Smooth}));
        _frame->Add(piece);
    }
}

// ---- Straps

constexpr float StrapPlaces[] = {0.15f, 0.85f};

void StoneFrame::AddSides(std::vector<Spot>& spots, const Rect& outer, float band, const Sides& sides)
{
    // On an outer width of 1000, the straps sit 150 and 850 from the left edge.
    for (const float place : StrapPlaces) {
        const float x = outer.x + outer.width * place, y = outer.y + outer.height * place;
        if (sides.Top)
            spots.push_back({{x, outer.y + band / 2}, true});
        if (sides.Bottom)
            spots.push_back({{x, outer.Bottom() - band / 2}, true});
        if (sides.Left)
            spots.push_back({{outer.x + band / 2, y}, false});
        if (sides.Right)
            spots.push_back({{outer.Right() - band / 2, y}, false});
    }
}

void StoneFrame::AddMiddle(std::vector<Spot>& spots, const Rect& outer, const Bar& bar)
{
    for (const float place : StrapPlaces)
        spots.push_back({{bar.Middle, outer.y + outer.height * place}, false, bar.Width});
}

void StoneFrame::Strap(const std::vector<Spot>& spots, float band)
{
    constexpr float overhang = 8, thickness = 14;
    // Straps are kept for reuse: the list grows to the largest number of spots asked for, and
    // surplus ones are hidden below.
    while (_straps.size() < spots.size()) {
        const auto strap = Ui::Box("enhanced-strap");
        _host->Add(strap);
        _straps.push_back(strap);
    }
    for (std::size_t i = 0; i < _straps.size(); i++) {
        auto& style = _straps[i]->Style();
        if (i >= spots.size()) {
            style.Display(Ui::Display::None);
            continue;
        }
        const Spot& spot = spots[i];
        const float along = (spot.StoneWidth > 0 ? spot.StoneWidth : band) + 2 * overhang;
        // A strap lies across its band, so on a horizontal band it stands upright: a band of 24
        // gives 14 x 40.
        const Vec2 size = spot.OnHorizontalBand ? Vec2{thickness, along} : Vec2{along, thickness};
        style.Display(Ui::Display::Flex)
            .Width(Ui::Px(size.x))
            .Height(Ui::Px(size.y))
            .Left(Ui::Px(spot.Center.x - size.x / 2))
            .Top(Ui::Px(spot.Center.y - size.y / 2))
            .BackgroundSize(Ui::Percent(100), Ui::Percent(100))
            .BackgroundImage(_art->Find(spot.OnHorizontalBand ? "strap-v" : "strap-h"));
    }
}

void StoneFrame::Release()
{
    if (_frame)
        _frame->Remove();
    for (const Ui::ElementPtr& strap : _straps)
        strap->Remove();
    _frame = nullptr;
    _straps.clear();
    // Without this, the next Draw with the same shape would return early and leave the newly made
    // frame empty.
    _drawn.reset();
}

} // namespace Quillmere
