/*
 * Decides whether a topic can be asked about, from the party's story values and a table of
 * exceptions. A topic with no row there is open when its own value is set and the one at
 * WithdrawnTopics plus its number is not. A row adds a condition to that, or in two kinds takes
 * the place of being learnt; a withdrawn topic stays closed either way.
 */
#include "game/dialogue/rules/KeywordAvailability.hpp"

#include "game/records/items/ItemIds.hpp"
#include "game/records/state/TopicFlags.hpp"

namespace Quillmere::KeywordAvailability {

namespace {

enum class Requirement {
    PartyLacksItem,
    FlagSet,
    EitherFlagSet,
    AtChapter,
    SpellNotKnown, // First: the word, from 1; Second: the spell's bit
    PartyHasDamagedArmour,
    // These two don't ask whether the topic is known
    TwoFlagsAndItem,
    FlagRedirect,
};

// What First, Second and Third hold depends on the Requirement; places a row leaves out are 0.
struct SpecialCase {
    int Keyword = 0;
    Quillmere::KeywordAvailability::Requirement Requirement{};
    int First = 0;
    int Second = 0;
    int Third = 0;
};

constexpr int BagOfGrainObjectId = 60, PriorsLedgerObjectId = 124;

constexpr SpecialCase SpecialCases[] = {
    {9, Requirement::PartyLacksItem, 101},
    {11, Requirement::PartyLacksItem, BagOfGrainObjectId},
    {17, Requirement::PartyHasDamagedArmour},
    {44, Requirement::FlagSet, 8044},
    {71, Requirement::SpellNotKnown, 1, 16},
    {76, Requirement::PartyLacksItem, ItemIds::Rations},
    {103, Requirement::PartyHasDamagedArmour},
    {106, Requirement::SpellNotKnown, 3, 512},
    {117, Requirement::AtChapter, 6},
    {130, Requirement::FlagRedirect, 56222},
    {132, Requirement::EitherFlagSet, 51021, 6521},
    {133, Requirement::FlagRedirect, 56212},
    {148, Requirement::PartyLacksItem, ItemIds::Rations},
    {163, Requirement::TwoFlagsAndItem, 142, 170, PriorsLedgerObjectId},
    {164, Requirement::FlagSet, 6514},
};

} // namespace

bool IsAvailable(int keyword, const Party& party)
{
    const auto isSet = [&](int key) { return party.Read(key).value_or(0) != 0; };
    const bool isLearnt = isSet(keyword);
    const bool isSuppressed = isSet(WithdrawnTopics + keyword);
    const bool general = isLearnt && !isSuppressed;

    // The first row with the number wins, so a second row for one topic would never be read.
    const auto* special = std::ranges::find(SpecialCases, keyword, &SpecialCase::Keyword);
    if (special == std::end(SpecialCases))
        return general;
    switch (special->Requirement) {
    case Requirement::PartyLacksItem:
        return !party.CarriesItem(special->First) && general;
    case Requirement::FlagSet:
        return isSet(special->First) && general;
    case Requirement::EitherFlagSet:
        return (isSet(special->First) || isSet(special->Second)) && general;
    case Requirement::AtChapter:
        return party.Chapter == special->First && general;
    // Row 106 reads word 3, so index 2, and tests 512, bit 9 counted from 0. First has to be at
    // least 1, or the index wraps round.
    case Requirement::SpellNotKnown:
        return (party.SpellsKnownWord(static_cast<std::size_t>(special->First - 1)) & special->Second) == 0 && general;
    case Requirement::PartyHasDamagedArmour:
        return party.HasDamagedArmour() && general;
    case Requirement::TwoFlagsAndItem:
        return isSet(special->First) && isSet(special->Second) && party.CarriesItem(special->Third) && !isSuppressed;
    // Topic 130 opens by flag 56222 even while its own value is 0.
    case Requirement::FlagRedirect:
        return !isSuppressed && isSet(special->First);
    }
    return general;
}

} // namespace Quillmere::KeywordAvailability
