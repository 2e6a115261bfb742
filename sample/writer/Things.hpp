#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/spells/Spells.hpp"

namespace Quillmere::Sample {

Data Encode(const ObjectInfoSet&);

Data Encode(const CreatureNames&);
Data Encode(const CreatureBitmaps&);
Data Encode(const MonsterStats&);
Data Encode(const PartyCombatEntries&);

Data Encode(const SpellList&);
Data Encode(const SpellDescriptions&);
Data Encode(const SpellAffinityTable&);
Data Encode(const SpellBookPage&);
Data Encode(const SpellSymbolLayout&);
Data Encode(const CastRing&);

/// The place of a spell's sign in the font of signs. Nine other signs, from 30 on, stand for lasting spells.
constexpr int SignNumber(int spell)
{
    return spell < 29 ? spell + 1 : spell + 10;
}

} // namespace Quillmere::Sample
