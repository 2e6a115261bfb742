/*
 * Translates the numeric keys of old files into conditions and effects. Each decoder tests the key
 * against one range after another, and the first match decides which type is made. A key that no
 * range claims becomes a raw condition or a raw write that keeps the number. Single flags and
 * bytes of flags are told apart by the small predicates below, which both decoders share.
 */
#include "game/resources/state/GlobalRef.hpp"

#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

namespace {

/// High keys come in tens: the first stands for a byte of flags, the next eight for its bits.
bool IsHighKey(int key)
{
    return key >= GlobalFlagLayout::HighBase;
}
bool IsByteOfFlags(int key)
{
    // HighBase + 20 stands for a byte and HighBase + 21 to + 28 for its bits. IsHighKey keeps out
    // lower keys that happen to lie a multiple away.
    return IsHighKey(key) && (key - GlobalFlagLayout::HighBase) % GlobalFlagLayout::HighFlagsPerByte == 0;
}
bool IsLowFlag(int key)
{
    return key > 0 && GlobalFlagLayout::IsLowFlag(key);
}

/// Whether this range of values means that the flag is set.
bool FlagSetFromRange(int min, std::optional<int> max)
{
    // A minimum of 1 without a maximum asks for a set flag. A minimum of 0, a minimum of 2 or
    // more, or a maximum of 0 asks for a clear one.
    return min < 2 && min != 0 && (!max || *max > 0);
}

EffectPtr FlagsOfByte(int key, int andMask, int orMask, int xorMask)
{
    auto effect = std::make_shared<SetFlagsEffect>();
    // Lists only the flags that change. With an AND mask of 0xFE, an OR mask of 0x04 and no XOR,
    // bit 0 is cleared through key + 1, bit 2 is set through key + 3, and the others are kept and
    // left out.
    for (int bit = 0; bit < 8; bit++) {
        const int mask = 1 << bit;
        const bool isSet = orMask & mask;
        const bool isKept = !isSet && (andMask & mask);
        const bool isToggled = xorMask & mask; // no effect can toggle a flag
        if (!isKept && !isToggled)
            effect->Flags.push_back({key + 1 + bit, isSet});
    }
    return effect;
}

} // namespace

ConditionPtr GlobalRef::DecodeCondition(int key, int min, std::optional<int> max)
{
    using namespace GlobalKeys;

    // Conditions that ask for a range of values differ only in their first field.
    const auto range = [&]<class C>(C condition, int C::* what, int number) -> ConditionPtr {
        condition.*what = number;
        condition.Min = min;
        condition.Max = max;
        return std::make_shared<C>(condition);
    };
    // For conditions that have no range: min and max are dropped.
    const auto only = []<class C>(C condition, int C::* what, int number) -> ConditionPtr {
        condition.*what = number;
        return std::make_shared<C>(condition);
    };
    if (IsIn(key, Vars, VarCount))
        return range(VarCondition(), &VarCondition::Var, key - Vars);
    // The range begins one past the base, but the number is counted from the base, so the first
    // check is 1 and not 0.
    if (IsIn(key, PartyChecks + 1, PartyCheckCount))
        return range(PartyCondition(), &PartyCondition::Check, key - PartyChecks);
    if (IsIn(key, Items, ItemCount)) {
        auto item = std::make_shared<HasItemCondition>();
        item->Item = key - Items;
        item->AtLeast = min;
        item->AtMost = max;
        return item;
    }
    if (IsIn(key, Notes, NoteCount))
        return only(HasNoteCondition(), &HasNoteCondition::Note, key - Notes);
    // Timers also count from 1, which is why the range is one shorter than SpellTimerCount.
    if (IsIn(key, SpellTimers + 1, SpellTimerCount - 1))
        return only(SpellTimerActiveCondition(), &SpellTimerActiveCondition::Timer, key - SpellTimers);
    if (IsIn(key, Draws, DrawCount))
        return range(RandomCondition(), &RandomCondition::Bound, key - Draws);
    // A key for a whole byte is no single flag, so it goes on to the raw condition below, which
    // keeps the range as it is.
    if (IsLowFlag(key) || (IsHighKey(key) && !IsByteOfFlags(key))) {
        auto flag = std::make_shared<FlagCondition>();
        flag->Flag = key;
        flag->Set = FlagSetFromRange(min, max);
        return flag;
    }
    return range(RawGlobalCondition(), &RawGlobalCondition::Key, key);
}

EffectPtr GlobalRef::DecodeEffect(int key, int andMask, int orMask, int xorMask, int value)
{
    if (GlobalKeys::IsIn(key, SetVarEffect::VarRangeBase, SetVarEffect::VarRangeCount)) {
        auto var = std::make_shared<SetVarEffect>();
        var->Var = key - SetVarEffect::VarRangeBase;
        var->Value = value;
        return var;
    }
    // Any value but 0 sets the flag, and the masks are ignored.
    if (IsLowFlag(key))
        return DefEffect::ForKey(key, value != 0);
    if (IsByteOfFlags(key))
        return FlagsOfByte(key, andMask, orMask, xorMask);
    auto raw = std::make_shared<RawGlobalWriteEffect>();
    raw->Key = key;
    raw->Value = value;
    return raw;
}

EffectPtr GlobalRef::DecodeTemporaryEffect(int key, std::uint32_t durationTicks)
{
    // Unlike DefEffect::ForKey, this makes an effect even for the key 0.
    auto effect = std::make_shared<SetFlagEffect>();
    effect->Flag = key;
    effect->Set = true;
    effect->ForTicks = durationTicks;
    return effect;
}

std::vector<int> GlobalRef::ChaptersFromMask(int mask)
{
    std::vector<int> chapters;
    for (int bit = 0; bit < 8; bit++) {
        // The shift binds tighter than the AND. A mask of 5 gives chapters 1 and 3, and bits above
        // the eighth are ignored.
        if (mask & 1 << bit)
            chapters.push_back(bit + 1);
    }
    return chapters;
}

EffectPtr DefEffect::ForKey(int key, bool set)
{
    if (key == 0)
        return nullptr;
    auto effect = std::make_shared<SetFlagEffect>();
    effect->Flag = key;
    effect->Set = set;
    return effect;
}

} // namespace Quillmere
