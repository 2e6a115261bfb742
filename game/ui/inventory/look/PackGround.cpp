/*
 * Builds the boxes and outlines as elements and keeps them in one list, so that the next drawing
 * can remove them all first. A wide ground gets one box and ends there; otherwise there are two,
 * and the left one is marked as worn only when there is a wearer. Outlines are added after the
 * boxes.
 */
#include "game/ui/inventory/look/PackGround.hpp"

#include "engine/ui/PlaceAt.hpp"
#include "game/ui/inventory/look/ItemPacking.hpp"

namespace Quillmere {

static Ui::ElementPtr AddAt(Ui::Element& on, std::string name, const Rect& place)
{
    const auto element = std::make_shared<Ui::Element>(std::move(name));
    PlaceAt(*element, place);
    on.Add(element);
    return element;
}

Ui::ElementPtr PackGround::AddBox(Ui::Element& on, const Rect& place)
{
    const Ui::ElementPtr box = _drawn.emplace_back(AddAt(on, "panel_bg", place));
    box->SetClass("pack-box");
    return box;
}

void PackGround::Clear()
{
    for (const Ui::ElementPtr& before : std::exchange(_drawn, {}))
        before->Remove();
    // It is one of the elements just removed, so callers mustn't get it any longer.
    _worn = nullptr;
}

void PackGround::Draw(Ui::Element& on, const PackLayout& layout, bool isWide, Wearer wearer)
{
    Clear();
    if (isWide) {
        AddBox(on, layout.FullBox);
        return;
    }
    const Ui::ElementPtr left = AddBox(on, layout.WornBox);
    AddBox(on, layout.PackBox);
    if (wearer == Wearer::Nobody)
        return;
    _worn = left;
    _worn->SetClass("pack-box--worn");
    if (wearer == Wearer::Fighter)
        AddShadow(on, layout, layout.Authored.CrossbowPlaceholder, ObjectType::Crossbow, "INVSHP2.BMX#10");
    AddShadow(on, layout, layout.Authored.ArmorPlaceholder, ObjectType::Armor, "INVSHP2.BMX#11");
}

void PackGround::AddShadow(Ui::Element& on, const PackLayout& layout, const LayoutHint& authored, ObjectType type,
                           const std::string& picture)
{
    const PackLayout::Grid& grid = layout.Goods;
    const auto row = static_cast<float>(ItemPacking::WornRow(type).value_or(0));
    // Armour covers two rows: with cells 100 high its outline is 200 high, a crossbow's 100.
    Rect place{grid.Corner.x, grid.Corner.y + grid.Cell.y * row + layout.Authored.PaperdollPlaceholderNudgeY,
               grid.Cell.x * ItemPacking::WornColumns, grid.Cell.y * (type == ObjectType::Armor ? 2 : 1)};
    // An authored hint moves the outline, but its size still comes from the grid.
    if (authored != LayoutHint()) {
        place.x = authored.Left.Value;
        place.y = authored.Top.Value;
    }
    const Ui::ElementPtr shadow = _drawn.emplace_back(AddAt(on, "paperdoll_placeholder", place));
    shadow->SetPicking(Ui::Picking::Ignore);
    _pictures->Show(*shadow, picture, SpriteBackground::SetNativeSizeTopLeft);
}

} // namespace Quillmere
