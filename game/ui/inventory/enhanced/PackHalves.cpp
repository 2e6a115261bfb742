/*
 * Shows two item grids next to each other at one common scale. The first Draw creates a clipped
 * box for each half and later ones reuse them until Clear. Each grid draws at the size of the full
 * layout into its content element, which is then scaled and shifted so that the used squares fit
 * into the box.
 */
#include "game/ui/inventory/enhanced/PackHalves.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

static Rect PlaceFor(const ItemGrid& grid)
{
    // Space on each side of the squares: an area of 400 x 300 becomes 448 x 348.
    constexpr float room = 24;
    const Rect& squares = grid.Area();
    return {squares.x - room, squares.y - room, squares.width + 2 * room, squares.height + 2 * room};
}

void PackHalves::Clear()
{
    for (Half* const half : {&_loot, &_pack}) {
        // Content and count are children of the boxes and leave with them. The cleared pointers
        // make the next Draw build everything anew.
        if (const auto box = std::exchange(half->Box, nullptr))
            box->Remove();
        half->Content = nullptr;
    }
    _count = nullptr;
}

void PackHalves::Show(Half& half, Ui::Element& stage, const PackLayout& layout)
{
    half.Box = std::make_shared<Ui::Element>("panel_bg");
    half.Box->Style().Overflow(Ui::Overflow::Hidden);
    half.Content = Ui::Inert();
    half.Content->SetClass("enhanced-inv__tiny");
    // With the origin at the top left corner, a point p of the content ends up at p * scale +
    // corner, which Draw relies on.
    PlaceAt(*half.Content, {0, 0, layout.Stage.x, layout.Stage.y}).TransformOrigin(Ui::Px(0), Ui::Px(0));
    half.Box->Add(half.Content);
    stage.Add(half.Box);
}

void PackHalves::Draw(Ui::Element& stage, const PackLayout& layout, const ObjectInfoSet& kinds, const Side& loot,
                      const Side& pack)
{
    // Both halves are created and cleared together, so one test is enough.
    if (!_loot.Box) {
        Show(_loot, stage, layout);
        Show(_pack, stage, layout);
        _count = Ui::Inert<Ui::Label>("loot_count");
        _count->SetClass("enhanced-inv__loot-count");
        _loot.Box->Add(_count);
    }
    loot.Grid->Draw(*_loot.Content, *loot.Goods, kinds, layout, loot.Look);
    pack.Grid->Draw(*_pack.Content, *pack.Goods, kinds, layout, pack.Look);
    _count->SetText(fmt::format("{}/{}", loot.Goods->Items.size(), loot.Goods->Capacity));

    constexpr float gapShare = 0.026f, lineHeight = 68; // of the count above the loot
    const Rect all = layout.FullBox, lootPlace = PlaceFor(*loot.Grid), packPlace = PlaceFor(*pack.Grid);
    const float gap = all.width * gapShare;
    // The width is shared out in proportion to the grids. Of a width of 1000 the gap takes 26;
    // places 400 and 600 wide then get 389.6 and 584.4.
    const float lootWidth = (all.width - gap) * lootPlace.width / (lootPlace.width + packPlace.width);
    const Rect lootBox{all.x, all.y, lootWidth, all.height},
        packBox{all.x + lootWidth + gap, all.y, all.width - gap - lootWidth, all.height};
    const auto scaleFor = [](const Rect& place, const Rect& box, float above) {
        return std::min(box.width / place.width, (box.height - above) / place.height);
    };
    // The smaller scale counts for both halves, which keeps their cells equal. The 1 prevents
    // enlargement.
    const float scale = std::min({1.f, scaleFor(lootPlace, lootBox, lineHeight), scaleFor(packPlace, packBox, 0)});
    for (const auto& [half, box, place, above] :
         {std::tuple(&_loot, lootBox, lootPlace, lineHeight), std::tuple(&_pack, packBox, packPlace, 0.f)}) {
        PlaceAt(*half->Box, box);
        Vec2 corner = Vec2{box.width, box.height} / 2 - place.Centre() * scale;
        // Centred goods may reach into the line of the count, so they are pushed down. For a box
        // 700 high and a place from 100 to 700 at scale 1, centring gives -50 and a top edge at
        // 50; the limit makes it -32, and the top edge lies at 68.
        corner.y = std::max(corner.y, above - place.y * scale);
        half->Content->Style().Scale(Vec2{scale, scale}).Translate(Ui::Px(corner.x), Ui::Px(corner.y));
    }
}

} // namespace Quillmere
