#include "game/records/saves/SaveGameStateData.hpp"

#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"

namespace Quillmere {

namespace {
constexpr int FirstChapterKey = 30020; // one key a chapter, 1 for the running one
constexpr int LastChapterKey = 30028;

int Clamped(int value)
{
    return std::clamp(value, 0, 65535);
}
} // namespace

std::optional<bool> SaveGameStateData::TryReadFlag(std::span<const std::byte> bitfield, int bitIndex)
{
    if (bitIndex < 0 || static_cast<std::size_t>(bitIndex / 8) >= bitfield.size())
        return {};
    return (bitfield[bitIndex / 8] >> bitIndex % 8 & std::byte{1}) != std::byte{0};
}

std::optional<int> SaveGameStateData::TryGetGlobalValue(int key) const
{
    if (key < GlobalFlagLayout::LowLimit)
        return TryReadFlag(GlobalFlags, key);
    if (const auto flag = GlobalFlagLayout::ReadHigh(GlobalFlags2, key))
        return *flag;
    if (key >= FirstChapterKey && key <= LastChapterKey)
        return key == ChapterNumber + FirstChapterKey - 1;
    switch (key) {
    case 30000:
        return MiscStateData.Global30000;
    case 30001:
        return Clamped(PartyGold / 10);
    case 30002:
        return Clamped(PartyGold);
    case 30003:
        return PartyGold >= MiscStateData.Global30014Money;
    case 30004:
        return MiscStateData.DialogPrimaryActorNumber;
    case 30005:
        return ChapterSpeaker();
    case 30007:
        return ChapterNumber;
    case 30009:
        return IsNightTime();
    case 30010:
        return !IsNightTime();
    case 30012:
        return GetCurrentHourOfDay();
    case 30013:
        return MiscStateData.Global30013AttributeValue;
    case 30014:
        return MiscStateData.Global30014Money;
    case 30015:
        return MiscStateData.Global30015;
    case 30018:
        return MiscStateData.Global30018;
    case 30019:
        return CurrentZoneNumber;
    case 30029:
        return PartyConfigurationData.RewardMoneyCounter > 0;
    default:
        return {};
    }
}

int SaveGameStateData::ChapterSpeaker() const
{
    const auto& party = PartyConfigurationData.ActivePartyCharacters; // also those in a slot past the count
    if (std::ranges::find(party, TalkativeCharacter) != party.end())
        return TalkativeCharacter;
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
    for (int key = 30000; key <= 30029; key++) {
        if (const auto value = TryGetGlobalValue(key))
            values[key] = *value;
    }
    return values;
}

} // namespace Quillmere
