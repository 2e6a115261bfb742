/*
 * Answers questions about the party, the time and the story from a save's state without changing
 * it. TryGetGlobalValue tries a key as a low flag, a high flag, a chapter and last as a single
 * variable, and gives none if nothing matches. Some variables come from the speaker and time
 * functions here, and DocumentedGlobalValues repeats the same lookup over a range of keys.
 */
#include "game/records/saves/SaveGameStateData.hpp"

#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

namespace {

int Clamped(int value)
{
    return std::clamp(value, 0, 65535);
}
} // namespace

std::optional<bool> SaveGameStateData::TryReadFlag(std::span<const std::byte> bitfield, int bitIndex)
{
    // The sign needs its own test: -1 / 8 is 0, so a negative index would pass as byte 0.
    if (bitIndex < 0 || static_cast<std::size_t>(bitIndex / 8) >= bitfield.size())
        return {};
    // Bits count from the lowest: bit 10 is byte 1 shifted right by 2.
    return (bitfield[bitIndex / 8] >> bitIndex % 8 & std::byte{1}) != std::byte{0};
}

// The answers of a save by itself. In a running game StoryValues answers, and asks a save only for flags and for what
// dialogues and events have left there.
std::optional<int> SaveGameStateData::TryGetGlobalValue(int key) const
{
    // A low key ends here even if the field is too short for it, and then has no value.
    if (key < GlobalFlagLayout::LowLimit)
        return TryReadFlag(GlobalFlags, key);
    // Tests whether the key has a flag, not whether it is set, so a clear flag also ends the
    // search.
    if (const auto flag = GlobalFlagLayout::ReadHigh(GlobalFlags2, key))
        return *flag;
    // One key for each chapter, and just the current one is true: in chapter 3 that is Chapters +
    // 2.
    if (GlobalKeys::IsIn(key, GlobalKeys::Chapters, GlobalKeys::ChapterCount))
        return key - GlobalKeys::Chapters == ChapterNumber - 1;
    switch (key) {
    case GlobalKeys::DialogSubject:
        return MiscStateData.Global30000;
    case GlobalKeys::Crowns:
        // 57 groats give 5 crowns; Groats still gives all 57, not the remaining 7.
        return Clamped(PartyGold / 10);
    case GlobalKeys::Groats:
        return Clamped(PartyGold);
    case GlobalKeys::CanPay:
        // Compares the uncapped sum, so money above 65535 groats counts here.
        return PartyGold >= MiscStateData.Global30014Money;
    case GlobalKeys::EventActor:
        return MiscStateData.DialogPrimaryActorNumber;
    case GlobalKeys::ChapterSpeaker:
        return ChapterSpeaker();
    case GlobalKeys::Chapter:
        return ChapterNumber;
    case GlobalKeys::IsNight:
        return IsNightTime();
    case GlobalKeys::IsDay:
        return !IsNightTime();
    case GlobalKeys::HourOfDay:
        return GetCurrentHourOfDay();
    case GlobalKeys::Attribute:
        return MiscStateData.Global30013AttributeValue;
    case GlobalKeys::DialogAmount:
        return MiscStateData.Global30014Money;
    case GlobalKeys::DialogValue:
        return MiscStateData.Global30015;
    case GlobalKeys::DialogNote:
        return MiscStateData.Global30018;
    case GlobalKeys::Zone:
        return CurrentZoneNumber;
    case GlobalKeys::FundIsFilled:
        return PartyConfigurationData.RewardMoneyCounter > 0;
    default:
        return {};
    }
}

bool SaveGameStateData::HasParty() const
{
    const auto& party = PartyConfigurationData;
    // The count is a plain byte of the save and may exceed the three slots; first() must not get
    // more than there are.
    const std::size_t size =
        std::min<std::size_t>(party.NumberOfActivePartyCharacters, party.ActivePartyCharacters.size());
    return std::ranges::any_of(std::span(party.ActivePartyCharacters).first(size),
                               [this](std::size_t character) { return character < PartyActors.size(); });
}

int SaveGameStateData::ChapterSpeaker() const
{
    const auto& party = PartyConfigurationData.ActivePartyCharacters; // unused slots count, too
    if (std::ranges::find(party, TalkativeCharacter) != party.end())
        return TalkativeCharacter;
    // Chapter 4 reads entry 3, which is 1. Chapter numbers outside the table give 0, like chapter
    // 1.
    return ChapterNumber >= 1 && ChapterNumber <= 9 ? ChapterSpeakers[ChapterNumber - 1] : 0;
}

bool SaveGameStateData::IsNightTime() const
{
    return GameTime::IsNight(GameTimeIn2Seconds);
}

int SaveGameStateData::GetCurrentHourOfDay() const
{
    return GameTime::HourOfDay(GameTimeIn2Seconds);
}

std::map<int, int> SaveGameStateData::DocumentedGlobalValues() const
{
    std::map<int, int> values;
    for (int key = GlobalKeys::Vars; GlobalKeys::IsIn(key, GlobalKeys::Vars, GlobalKeys::VarCount); key++) {
        // Leaves out keys without a value but keeps those whose value is 0.
        if (const auto value = TryGetGlobalValue(key))
            values[key] = *value;
    }
    return values;
}

} // namespace Quillmere
