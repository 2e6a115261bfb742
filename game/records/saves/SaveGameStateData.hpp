#pragma once

#include "game/records/GameTimers.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/saves/SaveGameActorData.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"

#include <array>

namespace Quillmere {

struct SaveGameMovementData {
    std::int16_t IsAutoTraveling = 0;
    std::uint8_t SubTileStepCount = 0;
    std::int16_t TileBoundaryCrossed = 0;
    std::int32_t MapCameraZ = 0;

    bool operator==(const SaveGameMovementData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameMovementData, (), (IsAutoTraveling, SubTileStepCount, TileBoundaryCrossed, MapCameraZ))

/// What ails a character, each from 0 to 100.
struct SaveGameActorStatusEffectsData {
    std::uint8_t Sick = 0;
    std::uint8_t Plagued = 0;
    std::uint8_t Poisoned = 0;
    std::uint8_t Drunk = 0;
    std::uint8_t Healing = 0;
    std::uint8_t Starving = 0;
    std::uint8_t NearDeath = 0;

    bool operator==(const SaveGameActorStatusEffectsData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameActorStatusEffectsData, (),
                      (Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath))

struct SaveGamePartyConfigurationData {
    std::uint8_t NumberOfActivePartyCharacters = 0; // slots beyond this number hold old values
    std::array<std::uint8_t, SaveGameOffsets::ActivePartySlots> ActivePartyCharacters{};
    std::uint32_t SharedInventoryPointer1 = 0;
    std::uint32_t SharedInventoryPointer2 = 0;
    std::uint8_t AttributeIncreasedFlag = 0;
    std::int16_t RewardMoneyCounter = 0;
    std::array<std::int16_t, SaveGameOffsets::PartyActorCount> InitialAttributeGainModifiers{};
    std::array<SaveGameActorStatusEffectsData, SaveGameOffsets::PartyActorCount> ActorStatusEffects{};

    bool operator==(const SaveGamePartyConfigurationData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGamePartyConfigurationData, (),
                      (NumberOfActivePartyCharacters, ActivePartyCharacters, SharedInventoryPointer1,
                       SharedInventoryPointer2, AttributeIncreasedFlag, RewardMoneyCounter,
                       InitialAttributeGainModifiers, ActorStatusEffects))

/// A spell or a potion that lifts or lowers abilities for a while.
struct SaveGameTimedEffectData {
    std::int16_t ActiveTypeFlag = 0; // 0: the slot is free
    std::int16_t AttributeBitmask = 0;
    std::int16_t ModifierValue = 0;
    std::int32_t StartTime = 0;
    std::int32_t ExpiryTime = 0;

    bool IsActive() const { return ActiveTypeFlag != 0; }

    bool operator==(const SaveGameTimedEffectData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameTimedEffectData, (),
                      (ActiveTypeFlag, AttributeBitmask, ModifierValue, StartTime, ExpiryTime))

/// Values that dialogues and events leave for each other.
struct SaveGameMiscStateData {
    std::int16_t DialogPrimaryActorNumber = 0;
    std::int16_t DialogSecondaryActorNumber = 0;
    std::int16_t DialogTertiaryActorNumber = 0;
    std::int16_t UnusedPadding = 0;
    std::int16_t Global30000 = 0;
    std::int16_t CreatureType = 0;
    std::int16_t KeyObjectId = 0;
    std::int16_t Global30013AttributeValue = 0;
    std::int32_t Global30014Money = 0;
    std::int32_t Global30015 = 0;
    std::int32_t Global30018 = 0;

    bool operator==(const SaveGameMiscStateData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameMiscStateData, (),
                      (DialogPrimaryActorNumber, DialogSecondaryActorNumber, DialogTertiaryActorNumber, UnusedPadding,
                       Global30000, CreatureType, KeyObjectId, Global30013AttributeValue, Global30014Money, Global30015,
                       Global30018))

struct SaveGameTimerData {
    TimerType Type{}; // 0 in an empty slot
    TimerFlag Flag{};
    std::int16_t Key = 0;  // a spell, a flag or a light
    std::int32_t Time = 0; // ticks left

    bool operator==(const SaveGameTimerData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameTimerData, (), (Type, Flag, Key, Time))

struct SaveGameLightingStateData {
    std::int16_t ActiveSpellTimerFlags = 0; // a bit for each lasting spell, see SpellPaletteEvents
    std::int16_t PartyMember = 0;           // who cast the last spell
    std::int16_t LastSpellSymbolFile = 0;   // the school of spells chosen last
    std::int16_t LightNeedsUpdate = 0;
    std::int16_t PreviousDayLightLevel = 0;
    std::int16_t CurrentDaylightLevel = 0;
    std::int16_t ItemLightLevel = 0;
    std::int16_t WickshineLightLevel = 0;
    std::int16_t GloamveilLightLevel = 0;
    std::int16_t WyrmlightLightLevel = 0;

    bool operator==(const SaveGameLightingStateData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameLightingStateData, (),
                      (ActiveSpellTimerFlags, PartyMember, LastSpellSymbolFile, LightNeedsUpdate, PreviousDayLightLevel,
                       CurrentDaylightLevel, ItemLightLevel, WickshineLightLevel, GloamveilLightLevel,
                       WyrmlightLightLevel))

/// Where files keep the containers of a zone.
struct SaveGameZoneDataData {
    std::int16_t ZoneNumber = 0;
    std::int32_t Field2 = 0;
    std::int32_t TempGamFileOffset = 0;  // in the save
    std::int32_t ObjFixedFileOffset = 0; // in OBJFIXED.DAT
    std::int32_t FieldE = 0;
    std::int32_t Field12 = 0;

    bool operator==(const SaveGameZoneDataData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameZoneDataData, (),
                      (ZoneNumber, Field2, TempGamFileOffset, ObjFixedFileOffset, FieldE, Field12))

/// The party, where it is and what goes on around it.
struct SaveGameStateData {
    static constexpr int TalkativeCharacter = 3;                            // speaks for the party whenever he is in it
    static constexpr std::array ChapterSpeakers{0, 4, 4, 1, 4, 2, 4, 2, 3}; // speak in chapters 1 to 9 when he isn't

    std::int16_t ChapterNumber = 0;
    std::int32_t PartyGold = 0;          // in groats
    std::int32_t GameTimeIn2Seconds = 0; // see GameTime
    std::int32_t TimeSnapshot = 0;       // time of the last rest
    std::uint8_t PartyDeathState = 0;
    std::uint8_t ChapterTransitionPending = 0;
    std::uint8_t Padding = 0;
    std::uint8_t PreviousZoneNumber = 0;
    std::uint8_t CurrentZoneNumber = 0;
    std::uint8_t WorldXCoordinate = 0; // the tile
    std::uint8_t WorldYCoordinate = 0;
    std::int32_t PositionX = 0;
    std::int32_t PositionY = 0;
    std::int32_t PositionZ = 0; // stretched, see WorldUp
    std::int16_t CurrentZRotation = 0;
    Quillmere::TeleportDestination TeleportDestination;
    std::int16_t LastSeenStepSpeed = 0;
    std::int16_t LastSeenGridStride = 0;
    SaveGameMovementData MovementData;
    std::array<std::string, SaveGameOffsets::PartyActorCount> ActorNames;
    Data PartyActorData; // the bytes of PartyActors
    std::array<SaveGameActorData, SaveGameOffsets::PartyActorCount> PartyActors;
    SaveGamePartyConfigurationData PartyConfigurationData;
    std::array<std::array<SaveGameTimedEffectData, SaveGameOffsets::TimedEffectsPerActor>,
               SaveGameOffsets::PartyActorCount>
        TimedEffectsByActor;
    SaveGameMiscStateData MiscStateData;
    std::int16_t CurrentTimerAmount = 0;
    std::array<SaveGameTimerData, SaveGameOffsets::TimerSlots> Timers;
    SaveGameLightingStateData LightingStateData;
    SaveGameZoneDataData CachedZoneData;
    Data GlobalFlags;
    Data GlobalFlags2;

    /// A flag or a variable of the story; none for a key that has no value in a save.
    std::optional<int> TryGetGlobalValue(int key) const;
    /// None for a bit outside the field.
    static std::optional<bool> TryReadFlag(std::span<const std::byte> bitfield, int bitIndex);
    bool HasParty() const;
    int ChapterSpeaker() const;
    bool IsNightTime() const;
    int GetCurrentHourOfDay() const;
    /// All variables with a value, for looking at a save. Unused.
    std::map<int, int> DocumentedGlobalValues() const;

    bool operator==(const SaveGameStateData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameStateData, (),
                      (ChapterNumber, PartyGold, GameTimeIn2Seconds, TimeSnapshot, PartyDeathState,
                       ChapterTransitionPending, Padding, PreviousZoneNumber, CurrentZoneNumber, WorldXCoordinate,
                       WorldYCoordinate, PositionX, PositionY, PositionZ, CurrentZRotation, TeleportDestination,
                       LastSeenStepSpeed, LastSeenGridStride, MovementData, ActorNames, PartyActorData, PartyActors,
                       PartyConfigurationData, TimedEffectsByActor, MiscStateData, CurrentTimerAmount, Timers,
                       LightingStateData, CachedZoneData, GlobalFlags, GlobalFlags2))

} // namespace Quillmere
