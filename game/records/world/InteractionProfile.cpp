/*
 * Holds a fixed table that tells for each clickable kind of thing which handler takes the click
 * and which dialogues it can open. A caller looks up the row with Find and passes its profile to
 * Resolve, together with the thing's container if there is one. Resolve picks one dialogue id: for
 * examining, for acting, or for having nothing to act on. It neither shows the dialogue nor opens
 * the container.
 */
#include "game/records/world/InteractionProfile.hpp"

#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"

namespace Quillmere {

namespace {

using Types = std::vector<SaveGameContainerType>;

// Lists no container types, so a primary click resolves to NothingThere whatever the container is.
InteractionProfileTable::Row Plain(std::string_view behavior, int examine = 0)
{
    return {behavior, {.ExamineDialogId = examine, .NotActionableDialogId = SharedDialogs::NothingThere}};
}

// The types limit what a primary click can act on: a chest at a thing whose row lists just Bag
// resolves to NothingThere.
InteractionProfileTable::Row Loot(Types types, int examine, int action)
{
    return {"container",
            {.ActionableContainerTypes = std::move(types),
             .ExamineDialogId = examine,
             .ActionDialogId = action,
             .NotActionableDialogId = SharedDialogs::NothingThere,
             .OpensLoot = true}};
}

/// Something that only shows a text.
InteractionProfileTable::Row Words(Types types, int examine, int action = SharedDialogs::NothingThere)
{
    // The last two ids are the same, so the text appears with or without a container. The types
    // still matter: a listed container can bring its own dialogue instead, which a row with empty
    // types rules out.
    return {"container",
            {.ActionableContainerTypes = std::move(types),
             .ExamineDialogId = examine,
             .ActionDialogId = action,
             .NotActionableDialogId = action}};
}

std::map<WorldEntityType, InteractionProfileTable::Row> MakeTable()
{
    using enum WorldEntityType;
    using Holds = SaveGameContainerType;
    std::map<WorldEntityType, InteractionProfileTable::Row> table{
        {Door, Plain("door")},
        {Building, Plain("building")},
        {Tunnel, Plain("tunnel")},
        {TunnelExit, Plain("tunnel")},
        {Ladder, Plain("traversal")},
        {Pit, Plain("pit", 177)},
        {Corpse, Loot({Holds::Corpse, Holds::ScriptedLoot}, 94, 78)},
        {Container, Loot({Holds::Chest, Holds::ScriptedLoot}, 0, 0)},
        {Bag, Loot({Holds::Bag}, 93, 158)},
        {DeadAnimal, Loot({Holds::FixedWorldItem}, 172, 171)},
        {Dirt, Loot({Holds::FixedWorldItem, Holds::ScriptedLoot}, 155, 15)},
        {TreeStump, Loot({Holds::FixedWorldItem}, 187, 186)},
        {Crystals, Loot({Holds::FixedWorldItem}, 179, 178)},
        {SiegeEngine, Loot({Holds::FixedWorldItem}, 184, 183)},
        {Bush, Loot({Holds::FixedWorldItem}, 162, 159)},
        {BushPoison, Loot({Holds::FixedWorldItem}, 164, 161)},
        {BushHealing, Loot({Holds::FixedWorldItem}, 163, 160)},
        {WayMarker, Words({Holds::FixedWorldItem}, 97)},
        {Well, Words({Holds::FixedWorldItem}, 189, 188)},
        {StoneSlab, Words({Holds::FixedWorldItem}, 185)},
        {Pillar, Words({Holds::FixedWorldItem}, 168)},
        {ScareCrow, Words({Holds::FixedWorldItem}, 182, 181)},
        {Ashes, Words({}, 166, 165)},
        {RockPile, Words({}, 176, 175)},
        {Corn, Words({}, 170, 169)},
        {Catapult, Plain("catapult")},
        {RiftMachine, Plain("rift")},
        {Grave, Plain("grave")},
    };
    // Corpse and Container are in the table already; for a kind that isn't, operator[] would add
    // an empty row and make it clickable.
    table[Corpse].Profile.Range = {.Overground = 7000, .Underground = 2500};
    table[Container].Profile.HasLock = true;
    return table;
}

} // namespace

auto InteractionProfileTable::Find(WorldEntityType entityType) -> const Row*
{
    // Built on the first call and not changed after, so the returned pointers stay valid until the
    // program ends.
    static const std::map<WorldEntityType, Row> table = MakeTable();
    const auto row = table.find(entityType);
    return row == table.end() ? nullptr : &row->second;
}

int InteractionDialogResolver::Resolve(const InteractionProfile& profile,
                                       std::optional<SaveGameContainerType> containerType,
                                       std::optional<std::uint32_t> containerDialogId, bool isPrimary)
{
    if (!isPrimary)
        return profile.ExamineDialogId;
    const auto& types = profile.ActionableContainerTypes;
    if (!containerType || std::ranges::find(types, *containerType) == types.end())
        return profile.NotActionableDialogId;
    // A container's dialogue id of 0 counts as none. A primary click on a Bag with a Bag container
    // gives the container's own dialogue, or else 158.
    return containerDialogId.value_or(0) != 0 ? static_cast<int>(*containerDialogId) : profile.ActionDialogId;
}

int InteractionDialogResolver::Resolve(const InteractionProfile& profile, const SaveGameContainerData* container,
                                       bool isPrimary)
{
    if (!container)
        return Resolve(profile, std::nullopt, std::nullopt, isPrimary);
    // Missing dialogue data becomes no id, so the profile's action dialogue can take its place.
    const auto dialogId = container->DialogData ? std::optional(container->DialogData->DialogId) : std::nullopt;
    return Resolve(profile, container->ContainerType, dialogId, isPrimary);
}

} // namespace Quillmere
