/*
 * Lays out a save's body as five blocks without gaps: state, world, actors, combat data and
 * containers. Body offsets are absolute, not relative to their block, while names ending in
 * InRecord count from the start of one actor's record. Values are packed without alignment, so
 * many wide ones lie at odd offsets. The checks at the end tie the blocks together, so a block
 * size changed alone stops the build; offsets within a block are mostly unchecked.
 */
#pragma once

/// Where each value lies in a save. Offsets count from the first byte of the save's body, those of the header from the
/// first byte of the file.
namespace Quillmere::SaveGameOffsets {

// 90 bytes of name and five values of two bytes.
inline constexpr int HeaderSize = 100;
inline constexpr int HeaderName = 0;
inline constexpr int HeaderNameLength = 90;
inline constexpr int HeaderChapter = 90;
inline constexpr int HeaderWorldX = 92;
inline constexpr int HeaderWorldY = 94;
inline constexpr int HeaderMapIcon = 96;
inline constexpr int HeaderVersion = 98;

// The state block: the party and what is going on.
inline constexpr int Chapter = 0;
inline constexpr int PartyGold = 2;
inline constexpr int GameTimeIn2Seconds = 6;
inline constexpr int LastRestTicks = 10;
inline constexpr int PartyDeathState = 14;
inline constexpr int ChapterTransitionPending = 15;
inline constexpr int PreviousZone = 17;
inline constexpr int CurrentZone = 18;
// The tile, in one byte, unlike the header's WorldX, which is in map pixels and takes two.
inline constexpr int WorldX = 19;
inline constexpr int WorldY = 20;
inline constexpr int PositionX = 21;
inline constexpr int PositionY = 25;
inline constexpr int PositionZ = 29;
inline constexpr int Rotation = 33;
inline constexpr int LastSeenStepSpeed = 46;
inline constexpr int LastSeenGridStride = 48;
inline constexpr int IsAutoTravelling = 50;
inline constexpr int SubTileStepCount = 52;
inline constexpr int TileBoundaryCrossed = 53;
inline constexpr int MapCameraZ = 55;
inline constexpr int PartyActors = 119;
inline constexpr int PartyActorCount = 6;
// Name pointer and spells take 8 bytes, the abilities 16 x 5 = 80, the actor number and two
// pointers 7. The actors of the roster use this stride as well.
inline constexpr int PartyActorStride = 95;
inline constexpr int ActivePartySize = 689;
inline constexpr int ActivePartyMembers = 690;
inline constexpr int ActivePartySlots = 3;
// The effects end at 716 + 6 x 7 = 758. Timed effects follow, 6 x 8 of 14 bytes, then 28 bytes of
// SaveGameMiscStateData, which leads to 1458.
inline constexpr int ActorStatusEffects = 716;
inline constexpr int ActorStatusEffectsStride = 7;
inline constexpr int ActorStatusEffectCount = 7;
inline constexpr int TimedEffectsPerActor = 8;
inline constexpr int TimerPoolCount = 1458;
inline constexpr int TimerPool = 1460;
inline constexpr int TimerSlots = 20;
inline constexpr int TimerStride = 8;
// This and the next two are the first words of SaveGameLightingStateData under other names.
inline constexpr int PaletteEventMask = 1620;
inline constexpr int CastMenuCasterSlot = 1622;
inline constexpr int CastMenuSchool = 1624;
inline constexpr int GlobalFlags = 1662;
inline constexpr int GlobalFlagsSize = 1063;
// Follows GlobalFlags directly, 1662 + 1063, and ends the state block at 2775. No check covers
// this, so resizing either field means moving offsets by hand.
inline constexpr int GlobalFlags2 = 2725;
inline constexpr int GlobalFlags2Size = 50;
inline constexpr int StateDataSize = 2775;

// The world block: what has become of zones and encounters.
inline constexpr int VisitTable = 2775;
inline constexpr int VisitTableEntries = 40;
// With zone and tile in three bytes before it, an entry takes 41 bytes: 2775 + 40 x 41 = 4415.
inline constexpr int ExploredTileBytes = 38;
inline constexpr int ZoneDataEntries = 4415;
inline constexpr int ZoneDataEntryCount = 20;
inline constexpr int ChapterGoldAmounts = 4855;
inline constexpr int EnemyPartyActorSlots = 4895;
inline constexpr int EncounterCount = 700;
inline constexpr int EnemiesPerEncounter = 7;
// The slots before it take 700 x 7 x 2 = 9800 bytes.
inline constexpr int EncounterFoughtTimes = 14695;
inline constexpr int EncounterVisitedTimes = 17495;
inline constexpr int EncounterObjectStates = 20295;
inline constexpr int EncounterObjectGroups = 40;
inline constexpr int EncounterObjectsPerGroup = 35;
inline constexpr int WorldDataSize = 34320;

// All actors, by their slots.
inline constexpr int RosterActors = 37095;
inline constexpr int RosterActorCount = 1730;
inline constexpr int ActorKnownSpellsInRecord = 2;
inline constexpr int ActorKnownSpellWords = 3;
inline constexpr int ActorAttributesInRecord = 8;
inline constexpr int ActorAttributeStride = 5;
inline constexpr int ActorAttributeCount = 16;
inline constexpr int ActorDataSize = 164350;

// The SaveGameCombatData of all actors.
inline constexpr int CombatDataOffset = 201445;
inline constexpr int CombatSlotCount = 1730;
inline constexpr int CombatRecordSize = 22;
inline constexpr int CombatDataSize = 38060;

// The containers of all zones; ContainerGeometry knows more.
inline constexpr int ZoneContainerDataSize = 95000;

inline constexpr int BodySize = 334505;

// The body starts with the state block, so its size is also the offset of the world block.
static_assert(VisitTable == StateDataSize && RosterActors == StateDataSize + WorldDataSize);
static_assert(CombatDataOffset == RosterActors + ActorDataSize);
static_assert(ActorDataSize == RosterActorCount * PartyActorStride);
static_assert(CombatDataSize == CombatSlotCount * CombatRecordSize);
static_assert(BodySize == CombatDataOffset + CombatDataSize + ZoneContainerDataSize);

} // namespace Quillmere::SaveGameOffsets
