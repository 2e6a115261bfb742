/*
 * Turns an item and its kind into the texts of the close-up page: type, state, blessing and the
 * table of numbers. The table is written from top to bottom by a helper that keeps a current
 * position, and each row moves it down for the next. The results are plain lines with a place, a
 * width and a role, and a separate step makes labels of them. Nothing here changes the item or the
 * session.
 */
#include "game/ui/inventory/hand/ItemWords.hpp"

#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/text/CFormat.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

namespace {

// Keys are given without their common prefix: "item.broken" is looked up as
// "base:uistring:item.broken".
std::string Text(std::string_view key)
{
    return UiStrings::Get(fmt::format("base:uistring:{}", key));
}

// The values fill the text's placeholders in order, so their number and types must suit the text.
std::string Fill(std::string_view key, const std::vector<TextValue>& values)
{
    return CFormat::Apply(Text(key), values);
}

/// None for anything else.
std::optional<int> QuarrelKindOf(const ObjectInfo& kind)
{
    // The kind is the position in the table: a number found in third place gives 2.
    const auto found = std::ranges::find(Quarrels::ObjectIdByKind, kind.Number);
    if (found == Quarrels::ObjectIdByKind.end())
        return {};
    return static_cast<int>(found - Quarrels::ObjectIdByKind.begin());
}

bool ChangesOwner(const ObjectInfo& kind)
{
    return kind.EquipAttributeMask != ActorAttributeFlag{};
}

/// Joins the texts of all flags that the item has.
std::string TextsOf(const RuntimeItem& item, std::string_view none,
                    std::initializer_list<std::pair<ItemFlags, std::string_view>> texts)
{
    std::string all;
    for (const auto& [flag, key] : texts) {
        if (item.Has(flag))
            all += Text(key);
    }
    // The texts are joined in the order of the list and without a separator. Frosted and flaming
    // together give the first text directly followed by the second; no flag at all gives the text
    // for `none`.
    return all.empty() ? Text(none) : all;
}

std::string_view RaceKey(const ObjectInfo& kind)
{
    switch (kind.Race) {
    case Race::Ostravan:
        return "itemstats.race_ostravan";
    case Race::Elf:
        return "itemstats.race_elf";
    case Race::Dwarf:
        return "itemstats.race_dwarf";
    // Also catches a kind without a race, so Write tests for that before it asks.
    default:
        return "itemstats.race_human";
    }
}

// Writes the table once. `_at` is the place of the next row, and the order of the sections matters
// because each one starts where the last has ended. It keeps references to its arguments, so they
// must outlive it.
class NumbersWriter {
public:
    NumbersWriter(const RuntimeItem& item, const ObjectInfoSet& kinds, const InventoryLayout& layout)
        : _item(item), _kinds(kinds), _kind(kinds.KindOf(item.ObjectId)), _layout(layout)
    {
    }

    std::vector<ItemWords::Line> Write(bool isOwned)
    {
        const ObjectType type = _kind.ObjectType;
        const bool isMelee = type == ObjectType::Sword || type == ObjectType::Staff;
        // Swords and staffs have two columns of values and therefore an origin of their own.
        const LayoutHint& origin = isMelee ? _layout.StatsWeaponOrigin : _layout.StatsOrigin;
        _at = {origin.Left.Value, origin.Top.Value};
        if (isMelee)
            Melee();
        else if (const auto quarrel = QuarrelKindOf(_kind))
            Ranged(Quarrels::AccuracyOf(*quarrel, _kinds), "crossbow");
        else if (type == ObjectType::Crossbow)
            Ranged(_kind.SwingAccuracy_ArmorMod_BowAccuracy, "quarrel");
        else if (type == ObjectType::Armor)
            Armour();
        // Staffs are written by Melee as well, but get no rows for coats and blessings.
        if (type == ObjectType::Sword || type == ObjectType::Armor)
            Coats();
        if (_kind.Race != Race{}) {
            _at.y += _layout.StatsSectionGap;
            Row("itemstats.racial_mod_label", Text(RaceKey(_kind)));
        }
        if (ChangesOwner(_kind)) {
            const std::string how =
                Text(isOwned ? "itemstats.affects_stats_affecting" : "itemstats.affects_stats_can_affect");
            // The last line, so `_at` isn't moved on after it.
            _lines.push_back({.Text = Fill("itemstats.affects_stats_format", {how}),
                              .At = _at + Vec2{0, _layout.StatsSectionGap},
                              .Room = RoomFrom(_at.x)});
        }
        // Hands the lines over and leaves the writer without them, so a writer is good for one
        // call.
        return std::move(_lines);
    }

private:
    static constexpr float Gap = 15; // between columns

    /// The width from x to the page's edge.
    float RoomFrom(float x) const
    {
        // For a box that starts at 10 and is 300 wide, a text at 100 gets 10 + 300 - 30 - 100 =
        // 180.
        return _layout.FullItemsBox.Left.Value + _layout.FullItemsBox.Width.Value - 2 * Gap - x;
    }

    void Row(std::string_view label, std::string value)
    {
        const Vec2 valueAt = _at + Vec2{_layout.StatsValueColumn, 0};
        // The label ends a gap before the value's column: a column at 120 leaves it 105.
        _lines.push_back({.Text = Text(label), .At = _at, .Room = _layout.StatsValueColumn - Gap, .IsLabel = true});
        _lines.push_back({.Text = std::move(value), .At = valueAt, .Room = RoomFrom(valueAt.x)});
        _at.y += _layout.StatsLineAdvance;
    }

    // The two columns are centred on their positions, so the distance between these is the width
    // that each may fill.
    float ColumnWidth() const { return _layout.StatsSwingColumn - _layout.StatsThrustColumn; }

    // Leaves `_at` alone, so that a heading and its underline can be placed from the same
    // position, with `below` as the difference.
    void Columns(std::string thrust, std::string swing, float below, bool isLabel)
    {
        const auto add = [&](std::string text, float column) {
            _lines.push_back({.Text = std::move(text),
                              .At = _at + Vec2{column, below},
                              .Room = ColumnWidth() - Gap,
                              .IsCentred = true,
                              .IsLabel = isLabel});
        };
        add(std::move(thrust), _layout.StatsThrustColumn);
        add(std::move(swing), _layout.StatsSwingColumn);
    }

    void MeleeRow(std::string_view label, std::string thrust, std::string swing)
    {
        // The label stops a full gap before the widest thrust text. With thrust at 150 and swing
        // at 230, a column is 80 wide and its text at most 65, so that text starts at 117.5; the
        // label gets 150 - 40 - 7.5 = 102.5.
        _lines.push_back({.Text = Text(label),
                          .At = _at,
                          .Room = _layout.StatsThrustColumn - ColumnWidth() / 2 - Gap / 2,
                          .IsLabel = true});
        Columns(std::move(thrust), std::move(swing), 0, false);
        _at.y += _layout.StatsLineAdvance;
    }

    void Melee()
    {
        if (_kind.ObjectType == ObjectType::Staff)
            _at.y += _layout.StatsStaffNudge;
        const std::string underline = "________";
        Columns(Text("itemstats.thrust_label"), Text("itemstats.swing_label"), 0, true);
        // The underlines count as labels too, so they get the same colour as the headings above
        // them.
        Columns(underline, underline, _layout.StatsUnderlineOffset, true);
        _at.y += _layout.StatsHeaderHeight;
        MeleeRow("itemstats.base_damage_melee_label", Fill("itemstats.thrust_damage_value", {_kind.ThrustBaseDamage}),
                 Fill("itemstats.swing_damage_value", {_kind.SwingBaseDamage}));
        // One field serves several types: it is the swing accuracy here, the accuracy in the table
        // for crossbows, and the modifier in the one for armour.
        MeleeRow("itemstats.accuracy_melee_label", Fill("itemstats.thrust_accuracy_value", {_kind.ThrustAccuracy}),
                 Fill("itemstats.swing_accuracy_value", {_kind.SwingAccuracy_ArmorMod_BowAccuracy}));
    }

    // `partner` completes the keys of the texts that name the other half of the weapon: a quarrel
    // names the crossbow, and a crossbow the quarrel.
    void Ranged(int accuracy, std::string_view partner)
    {
        _at.y += _layout.StatsCrossbowOffsetY;
        Row("itemstats.base_damage_ranged_label",
            Fill("itemstats.ranged_damage_value",
                 {_kind.SwingBaseDamage, Text(fmt::format("itemstats.ranged_damage_partner_{}", partner))}));
        Row("itemstats.accuracy_ranged_label",
            Fill("itemstats.ranged_accuracy_value",
                 {accuracy, Text(fmt::format("itemstats.ranged_accuracy_partner_{}", partner))}));
    }

    void Armour()
    {
        // The indent stays in `_at`, so the rows for resistances, blessing and race below are
        // indented as well.
        _at = _at + Vec2{_layout.StatsArmorIndentX, _layout.StatsArmorOffsetY};
        Row("itemstats.armor_mod_label", UiTemplates::Percent(_kind.SwingAccuracy_ArmorMod_BowAccuracy));
    }

    void Coats()
    {
        using enum ItemFlags;
        _at.y += _layout.StatsSectionGap;
        // The same flags are read as active effects on a sword and as resistances on armour; just
        // the label differs.
        Row(_kind.ObjectType == ObjectType::Sword ? "itemstats.active_mods_label" : "itemstats.resistances_label",
            TextsOf(_item, "itemstats.active_mods_none",
                    {{Poisoned, "itemstats.mod_poisoned"},
                     {Frosted, "itemstats.mod_frosted"},
                     {Flaming, "itemstats.mod_flaming"},
                     {IronBlazed, "itemstats.mod_ironblazed"},
                     {Enhanced1, "itemstats.mod_enhanced_1"},
                     {Enhanced2, "itemstats.mod_enhanced_2"}}));
        Row("itemstats.bless_type_label", ItemWords::BlessingLine(_item));
    }

    const RuntimeItem& _item;
    const ObjectInfoSet& _kinds;
    const ObjectInfo& _kind;
    const InventoryLayout& _layout;
    Vec2 _at;
    std::vector<ItemWords::Line> _lines;
};

} // namespace

auto ItemWords::DescriptionOf(const RuntimeItem& item, const ObjectInfo& kind) -> Description
{
    constexpr int things = 1800001, scrolls = 1800033;
    // A scroll is described by what its variable holds, and anything else by its object id.
    if (kind.ObjectType == ObjectType::MagicalScroll)
        return {scrolls, item.Variable};
    return {things, item.ObjectId};
}

std::string ItemWords::TypeLine(const RuntimeItem& item, const ObjectInfo& kind)
{
    constexpr int jewelry = static_cast<int>(ShopItemCategories::Jewelry);
    // The braces allow no narrowing, so the variable's type must fit into an int.
    const std::vector<TextValue> value = {int{item.Variable}};
    // The first match wins. A key whose variable is 3 shows an amount of 3, even if it is also
    // marked as degradable.
    if (kind.Has(ObjectFlags::B8000) || kind.ObjectType == ObjectType::Key)
        return Fill("item.amount", value);
    // A book with limited uses is passed over here and may still get a line as degradable below.
    if (kind.Has(ObjectFlags::LimitedUses) && kind.ObjectType != ObjectType::Book)
        return Fill("item.uses_left", value);
    if (kind.Has(ObjectFlags::Degradable))
        return Fill((kind.ShopType & jewelry) != 0 ? "item.value_rating" : "item.condition", value);
    return "";
}

std::string ItemWords::StatusLine(const RuntimeItem& item, const ObjectInfo& kind, bool isOwned)
{
    // An item counts as in use when it is worn, or when its kind affects the owner by merely being
    // carried. Neither is shown for goods outside a pack.
    const bool isUsed = isOwned && (item.Has(ItemFlags::Equipped) || ChangesOwner(kind));
    const std::string used = isUsed ? Text("item.using") : "";
    // Broken goes before repairable, so an item with both flags is called broken.
    const std::string state = item.Has(ItemFlags::Broken)       ? Text("item.broken")
                              : item.Has(ItemFlags::Repairable) ? Text("item.repairable")
                                                                : "";
    // At most one of the two has text here, so joining them gives that one or an empty line.
    if (used.empty() || state.empty())
        return used + state;
    return UiTemplates::Format(UiTemplates::ItemUsingAndState, {{"using", used}, {"state", state}});
}

std::string ItemWords::BlessingLine(const RuntimeItem& item)
{
    using enum ItemFlags;
    return TextsOf(item, "itemstats.bless_type_none",
                   {{Blessed1, "itemstats.bless_tier_1"},
                    {Blessed2, "itemstats.bless_tier_2"},
                    {Blessed3, "itemstats.bless_tier_3"}});
}

bool ItemWords::HasNumbers(const ObjectInfo& kind)
{
    // The range relies on the order of the enum. QuarrelKindOf is tested for having a value, so
    // the kind with index 0 counts as well.
    return (kind.ObjectType >= ObjectType::Sword && kind.ObjectType <= ObjectType::Armor) || QuarrelKindOf(kind) ||
           ChangesOwner(kind);
}

Ui::ElementPtr ItemWords::LabelOf(const Line& line, const GameFontText& letters)
{
    const auto label = letters.Write(line.Text, "inspect_text");
    PlaceAt(*label, line.At.x, line.At.y).WhiteSpace(Ui::WhiteSpace::NoWrap);
    // Shifts the label left by half its own width, which makes `At.x` its middle instead of its
    // left edge.
    if (line.IsCentred)
        label->Style().Translate(Ui::Percent(-50), Ui::Px(0));
    // A width of zero or less means no limit, and the text keeps its size.
    if (line.Room > 0)
        FitLine(*label, line.Room);
    return label;
}

auto ItemWords::Numbers(const RuntimeItem& item, const ObjectInfoSet& kinds, bool isOwned,
                        const InventoryLayout& layout) -> std::vector<Line>
{
    return NumbersWriter(item, kinds, layout).Write(isOwned);
}

} // namespace Quillmere
