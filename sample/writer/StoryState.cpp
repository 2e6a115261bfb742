/*
 * Translates between conditions and the key with a range of values that old files store. RangeOf
 * tries the known kinds of condition one after the other and throws if none fits; ReadValue makes
 * a condition from a line of the sources, which RangeOf can take in turn.
 */
#include "sample/writer/StoryState.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere::Sample {

StateRange RangeOf(const Condition& condition)
{
    // A flag has just one fitting value, so both ends are the same: 1 if it must be set, 0 if not.
    if (const auto* flag = dynamic_cast<const FlagCondition*>(&condition))
        return {flag->Flag, flag->Set, flag->Set};
    if (const auto* var = dynamic_cast<const VarCondition*>(&condition))
        return {30000 + var->Var, var->Min, var->Max};
    if (const auto* party = dynamic_cast<const PartyCondition*>(&condition))
        return {40000 + party->Check, party->Min, party->Max};
    if (const auto* item = dynamic_cast<const HasItemCondition*>(&condition))
        return {50000 + item->Item, item->AtLeast, item->AtMost};
    // The empty upper end leaves the range open: any value from 1 up will do.
    if (const auto* note = dynamic_cast<const HasNoteCondition*>(&condition))
        return {51000 + note->Note, 1, {}};
    if (const auto* timer = dynamic_cast<const SpellTimerActiveCondition*>(&condition))
        return {52000 + timer->Timer, 1, {}};
    if (const auto* random = dynamic_cast<const RandomCondition*>(&condition))
        return {53000 + random->Bound, random->Min, random->Max};
    if (const auto* raw = dynamic_cast<const RawGlobalCondition*>(&condition))
        return {raw->Key, raw->Min, raw->Max};
    throw Errors::InvalidData("Old files ask for one range of values at a time.");
}

ConditionPtr ReadValue(const Field& line)
{
    auto value = std::make_shared<VarCondition>();
    value->Var = line.Number(0);
    const std::string& range = line.Word(1);
    const std::size_t dots = range.find("..");
    // For "20..23" the dots are at 2, so the ends are "20" and "23". Without dots the whole word
    // is the lower end, and the upper end equals it.
    value->Min = ParseInt(range.substr(0, dots));
    value->Max = dots == range.npos ? value->Min : ParseInt(range.substr(dots + 2));
    return value;
}

} // namespace Quillmere::Sample
