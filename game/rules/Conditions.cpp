/*
 * Tests conditions and applies effects through the caller's callbacks, and holds no state of its
 * own. GlobalKeyOf turns a condition into the key of its value; Holds reads that key and compares
 * the value with the condition's limits, and calls itself for the parts of a compound condition.
 * Unmet and Forbidden use the same key but test only for zero. Apply turns an effect into writes.
 */
#include "game/rules/Conditions.hpp"

#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

namespace {

constexpr int LastChapterOfConditions = 8; // later ones count as this one

template <class C>
const C* As(const Condition* condition)
{
    // A cast of null gives null, so a null condition matches no kind and ends up without a key.
    return dynamic_cast<const C*>(condition);
}

} // namespace

std::optional<int> Conditions::GlobalKeyOf(const Condition* condition)
{
    if (const auto* flag = As<FlagCondition>(condition))
        return flag->Flag;
    if (const auto* var = As<VarCondition>(condition))
        return GlobalKeys::Vars + var->Var;
    if (const auto* item = As<HasItemCondition>(condition))
        return GlobalKeys::Items + item->Item;
    if (const auto* party = As<PartyCondition>(condition))
        return GlobalKeys::PartyChecks + party->Check;
    if (const auto* note = As<HasNoteCondition>(condition))
        return GlobalKeys::Notes + note->Note;
    if (const auto* spell = As<SpellTimerActiveCondition>(condition))
        return GlobalKeys::SpellTimers + spell->Timer;
    if (const auto* random = As<RandomCondition>(condition))
        return GlobalKeys::Draws + random->Bound;
    if (const auto* raw = As<RawGlobalCondition>(condition))
        return raw->Key;
    return {};
}

bool Conditions::Holds(const Condition* condition, const GlobalReader& read)
{
    const auto holds = [&](const ConditionPtr& part) { return Holds(part.get(), read); };
    // An empty AllOf holds and an empty AnyOf doesn't. Both stop at the first part that decides,
    // so later parts may go unread.
    if (const auto* all = As<AllOf>(condition))
        return std::ranges::all_of(all->Conditions, holds);
    if (const auto* any = As<AnyOf>(condition))
        return std::ranges::any_of(any->Conditions, holds);
    if (const auto* in = As<InChapters>(condition)) {
        // Chapter 9 is tested as 8, so a list that names only 9 never matches.
        const int chapter = std::min(read(GlobalKeys::Chapter).value_or(0), LastChapterOfConditions);
        return std::ranges::find(in->Chapters, chapter) != in->Chapters.end();
    }
    const auto key = GlobalKeyOf(condition);
    // A raw key never holds here, though Unmet and Forbidden do test its value and GatePasses lets
    // it through unread.
    if (!key || As<RawGlobalCondition>(condition))
        return false;

    // Read once and kept, so that both ends of a range are tested against the same value, even for
    // a random draw.
    const int value = read(*key).value_or(0);
    const auto isWithin = [&](int min, std::optional<int> max) { return value >= min && (!max || value <= *max); };
    // With Set false the flag must be 0: a value of 0 holds and 5 doesn't.
    if (const auto* flag = As<FlagCondition>(condition))
        return (value != 0) == flag->Set;
    if (const auto* var = As<VarCondition>(condition))
        return isWithin(var->Min, var->Max);
    if (const auto* item = As<HasItemCondition>(condition))
        return isWithin(item->AtLeast, item->AtMost);
    if (const auto* party = As<PartyCondition>(condition))
        return isWithin(party->Min, party->Max);
    if (const auto* random = As<RandomCondition>(condition))
        return isWithin(random->Min, random->Max);
    return value != 0; // notes and spells
}

bool Conditions::Unmet(const Condition* condition, const GlobalReader& read)
{
    // The condition's limits play no part: a variable that needs at least 3 but is 1 doesn't count
    // as unmet.
    const auto key = GlobalKeyOf(condition);
    return key && read(*key).value_or(0) == 0;
}

bool Conditions::Forbidden(const Condition* condition, const GlobalReader& read)
{
    const auto key = GlobalKeyOf(condition);
    return key && read(*key).value_or(0) != 0;
}

bool Conditions::GatePasses(const Condition* gate, const GlobalReader& read)
{
    return !gate || As<RawGlobalCondition>(gate) || Holds(gate, read);
}

bool Conditions::Apply(const Effect* effect, const GlobalWriter& write, const ClearLater& clearLater)
{
    if (!effect)
        return true;
    if (const auto* one = dynamic_cast<const SetFlagEffect*>(effect)) {
        write(one->Flag, one->Set);
        if (one->ForTicks)
            clearLater(one->Flag, *one->ForTicks);
        return true;
    }
    if (const auto* many = dynamic_cast<const SetFlagsEffect*>(effect)) {
        for (const FlagState& flag : many->Flags)
            write(flag.Flag, flag.Set);
        return true;
    }
    if (const auto* var = dynamic_cast<const SetVarEffect*>(effect)) {
        write(var->GlobalKey(), var->Value);
        return true;
    }
    if (const auto* raw = dynamic_cast<const RawGlobalWriteEffect*>(effect)) {
        write(raw->Key, raw->Value);
        return true;
    }
    return false;
}

} // namespace Quillmere
