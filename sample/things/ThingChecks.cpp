/*
 * Compares the item and spell tables with what rules elsewhere take for granted about certain
 * numbers. Both checks load their records through `folder.files` and append a line of text to
 * `found.faults` for a mismatch, so one run can report many. The item check goes number by number.
 * The spell check does so too, then asks whether at least one spell exists for certain effects.
 */
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/spells/Spells.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

// Rules know these items by their numbers
CHECKS(Items)
{
    // Numbers run from 0 to 137.
    constexpr int count = 138;
    constexpr int firstQuarrel = 36, lastQuarrel = 43;
    // Both ends belong to a range. Numbers in the gaps, such as 3 or 50, may have whatever type
    // they like.
    const struct {
        int first, last;
        ObjectType type;
    } trades[] = {
        {1, 2, ObjectType::Staff},
        {4, 4, ObjectType::Staff},
        {17, 31, ObjectType::Sword},
        {32, 35, ObjectType::Crossbow},
        {44, 49, ObjectType::Armor},
        {61, 71, ObjectType::Key},
        {76, 77, ObjectType::BowString},
        {78, 79, ObjectType::Repair},
        {120, 123, ObjectType::Note},
        {124, 132, ObjectType::Book},
        {133, 133, ObjectType::MagicalScroll},
        {135, 137, ObjectType::Drink},
    };
    const auto kinds = folder.files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    for (int number = 0; number < count; number++) {
        const ObjectInfo* const kind = kinds->GetById(number);
        const auto fault = [&](const std::string& what) {
            found.faults.push_back(fmt::format("OBJINFO.DAT: item {} {}", number, what));
        };
        // The checks below read through `kind`, so a missing item must stop here. A nameless one
        // gets this fault and no other.
        if (!kind || kind->Name.empty()) {
            fault("has no name");
            continue;
        }
        // A price of zero or less is fine for things that no shop sells.
        if (kind->Price <= 0 && kind->ShopType != static_cast<int>(ShopItemCategories::NotForSale))
            fault("costs nothing");
        if (kind->InventorySlots != 1 && kind->InventorySlots != 2 && kind->InventorySlots != 4)
            fault(fmt::format("takes {} slots", kind->InventorySlots));
        // Zero or less stands for no sound. Sounds are looked up by their bare number, so 12
        // becomes "12".
        if (kind->SoundId > 0 && !folder.files->CanProvideResource(std::to_string(kind->SoundId)))
            fault(fmt::format("has the sound {}, which isn't there", kind->SoundId));
        // Quarrels are picked by number, 36 to 43, since `trades` gives them no type.
        if ((kind->ObjectType == ObjectType::Crossbow || (number >= firstQuarrel && number <= lastQuarrel)) &&
            kind->SwingBaseDamage <= 0)
            fault("hurts nobody: of shots, the swing counts");
        // The ranges don't overlap, so an item gets at most one fault here.
        for (const auto& [first, last, type] : trades)
            if (number >= first && number <= last && kind->ObjectType != type)
                fault(fmt::format("must be a {}", ToText(type)));
    }
}

// Each effect that spells can have belongs to a spell
CHECKS(Spells)
{
    constexpr int count = 48, givenUp = 47;
    constexpr int looks[] = {0, 2, 3, 4, 5, 6, 9, 12, 13, 15, 16, 19};
    constexpr int crab = 30;
    constexpr int manyPowers = 10;
    const auto kinds = folder.files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    const auto list = folder.files->GetResource<SpellList>("SPELLS.DAT");
    // One match is enough; the fault comes when no spell in the list passes.
    const auto expect = [&](std::string_view what, const std::function<bool(const Spell&)>& is) {
        if (std::ranges::none_of(list->Spells, [&](const auto& spell) { return is(spell.second); }))
            found.faults.push_back(fmt::format("SPELLS.DAT: no spell {}", what));
    };
    for (int number = 0; number < count; number++) {
        const Spell* const spell = list->Find(number);
        // Spells 0 to 46 need a name, while 47 must be there with an empty one.
        if (!spell || spell->Name.empty() != (number == givenUp))
            found.faults.push_back(fmt::format("SPELLS.DAT: there is no spell {}", number));
        else if (spell->ObjectId >= 0 && !kinds->GetById(spell->ObjectId))
            found.faults.push_back(fmt::format("SPELLS.DAT: spell {} needs an item that isn't there", number));
    }
    for (const int look : looks)
        expect(fmt::format("looks like {}", look),
               [&](const Spell& spell) { return spell.AnimationEffectType == look; });
    expect("calls a crab", [&](const Spell& spell) { return spell.SummonedCreatureId() == crab; });
    expect("changes the ground", [](const Spell& spell) { return spell.TileEffectId().has_value(); });
    expect("lasts", [](const Spell& spell) { return spell.Calculation == SpellCalculation::CostTimesDuration; });
    expect("has a single power", [](const Spell& spell) { return spell.MinimumCost == spell.MaximumCost; });
    // Both ends count: costs from 1 to 10 make 10 - 1 + 1 = 10 powers.
    expect("has ten powers",
           [](const Spell& spell) { return spell.MaximumCost - spell.MinimumCost + 1 >= manyPowers; });
    if (list->GetSubResource(SpellIds::Emberlash).TargetingType != 0)
        found.faults.push_back("SPELLS.DAT: cannons throw spell 4, so it must fly");
}

} // namespace Quillmere::Sample
