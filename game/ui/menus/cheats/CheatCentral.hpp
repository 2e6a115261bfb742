#pragma once

#include <cstdint>
#include <iterator>

/// What the buttons of the old game's two hidden cheat menus do.
namespace Quillmere::CheatCentral {

enum class Effect {
    None,
    AddGold,
    OpenItemChest,
    PlayLine,
    SkipChapter,
    HealParty,
    LearnAllSpells,
    UnlockAllTeleports,
    Leave,
};

inline constexpr int LeaveActionId = 1;
inline constexpr int GoldBonus = 5000;             // groats
inline constexpr int FullCure = 100;               // for PartyMembers::HealActiveParty: cures everything
inline constexpr int TownVisitedBase = 6480;       // the first flag that UnlockAllTeleports sets
inline constexpr int TownCount = 15;               // how many flags it sets
inline constexpr std::uint16_t AllSpells = 0xFFFF; // all bits of a word in KnownSpells

constexpr Effect KnockKnockEffect(int actionId)
{
    using enum Effect;
    constexpr int first = 129;
    constexpr Effect places[] = {AddGold,   OpenItemChest,  PlayLine,          SkipChapter,
                                 HealParty, LearnAllSpells, UnlockAllTeleports};
    if (actionId == LeaveActionId)
        return Leave;
    return actionId >= first && actionId < first + static_cast<int>(std::size(places)) ? places[actionId - first]
                                                                                       : None;
}

/// The chapter is only skipped while the player holds Right Shift and Alt.
constexpr Effect ChestEffect(int actionId, bool isChordHeld)
{
    switch (actionId) {
    case LeaveActionId:
        return Effect::Leave;
    case 129:
        return Effect::HealParty;
    case 130:
        return Effect::OpenItemChest;
    case 49:
        return isChordHeld ? Effect::SkipChapter : Effect::None;
    default:
        return Effect::None;
    }
}

} // namespace Quillmere::CheatCentral
