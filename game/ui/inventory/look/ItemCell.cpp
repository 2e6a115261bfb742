/*
 * Builds what is seen inside one item's cell, either in a pack or on a shop's shelf. Both ways
 * first set the picture as the cell's background, then add the status signs, then the texts as
 * child elements. A pack's cell gets at most one number, chosen by AmountOf; a shelf's cell gets
 * up to three lines of text from the caller.
 */
#include "game/ui/inventory/look/ItemCell.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

// The order of the tests matters, as an item can pass several. A degradable item with Variable 80
// shows 80 as a percentage if it has B0008; without it, a plain 80 on the key ring or with B8000,
// and otherwise 80 only while selected.
auto ItemCell::AmountOf(const RuntimeItem& item, const ObjectInfo& kind, bool isOnKeyRing) -> Amount
{
    const bool wears = kind.Has(ObjectFlags::Degradable);
    if (wears && kind.Has(ObjectFlags::B0008))
        return {UiTemplates::Percent(static_cast<int>(item.Variable))};
    if (isOnKeyRing || kind.Has(ObjectFlags::B8000))
        return {std::to_string(item.Variable)};
    if (wears || kind.Has(ObjectFlags::LimitedUses))
        return {std::to_string(item.Variable), true};
    return {};
}

void ItemCell::Fill(const Ui::ElementPtr& cell, const RuntimeItem& item, const ObjectInfo& kind, bool isOnKeyRing) const
{
    _pictures.Show(*cell, ItemIconResolver::ResolveBmxSubResource(kind, item.ItemFlags));
    ShowStatus(cell, item);
    if (Amount amount = AmountOf(item, kind, isOnKeyRing); !amount.Text.empty()) {
        const auto label = AddText(cell, "qty", std::move(amount.Text));
        label->SetClass("item-qty");
        label->SetClass("item-qty-on-select", amount.OnlySelected);
    }
}

void ItemCell::FillOnShelf(const Ui::ElementPtr& cell, float height, const RuntimeItem& item, const ObjectInfo& kind,
                           const ShopCellText& text) const
{
    _pictures.Show(
        *cell, ItemIconResolver::ResolveBmxSubResource(kind, item.ItemFlags),
        [height](Ui::Element& on, const Sprite& thing) { SpriteBackground::SetNativeSizeRaised(on, thing, height); });
    ShowStatus(cell, item);
    float line = 0;
    // Goes from the bottom line upwards. An empty text still raises the next one, so the name
    // stays one ShelfNameOffset up and its head two, even when there is no price.
    for (const auto& [part, words] :
         {std::pair{"price", text.Price}, std::pair{"name", text.Name}, std::pair{"name_head", text.NameHead}}) {
        if (!words.empty()) {
            const auto label = AddText(cell, part, words);
            label->Style().Bottom(Ui::Px(line));
            label->SetClass("item-shelf-text");
            FitLine(*label);
            label->SetClass("item-shelf-text--shadowed", text.Shadowed);
        }
        line += _layout.ShelfNameOffset;
    }
}

void ItemCell::ShowStatus(const Ui::ElementPtr& cell, const RuntimeItem& item) const
{
    const InventoryLayout& places = _layout.Authored;
    // The signs stand in a row: the first at the inset, each further one StatusIconStepX along.
    for (float x = places.StatusIconInsetX; const int sprite : ItemStatusIcons::SpriteIndices(item.ItemFlags)) {
        const auto icon = Ui::Inert(fmt::format("{}_status_{}", cell->Name(), sprite));
        icon->SetClass("item-status");
        cell->Add(icon);
        _pictures.Show(*icon, fmt::format("INVSHP2.BMX#{}", sprite),
                       [x, y = places.StatusIconInsetY](Ui::Element& on, const Sprite& sign) {
                           SpriteBackground::SetNativeSize(on, sign, Ui::Px(x), Ui::Px(y));
                       });
        x += places.StatusIconStepX;
    }
}

// The label is named after its cell, so the number in item_slot_3 is item_slot_3_qty.
std::shared_ptr<Ui::Label> ItemCell::AddText(const Ui::ElementPtr& cell, std::string_view part, std::string text) const
{
    const auto label = Ui::Inert<Ui::Label>(fmt::format("{}_{}", cell->Name(), part));
    label->SetClass("item-text");
    label->SetText(std::move(text));
    _letters.Apply(*label);
    cell->Add(label);
    return label;
}

} // namespace Quillmere
