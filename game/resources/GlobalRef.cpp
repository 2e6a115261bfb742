/*
 * Translates numeric keys into typed conditions and effects. The range in which a key lies decides
 * its kind, and for variables, items, notes and the like the distance from the base of the range
 * is their number. Flags keep their whole key. A key that fits nowhere becomes a raw record with
 * the key unchanged, not an error.
 */
#include "game/resources/GlobalRef.hpp"

namespace Quillmere {

namespace {

bool IsWithin(int key, int first, int last)
{
    return key >= first && key <= last;
}

/// From here on ten keys share a byte: the first names the byte, the next eight its bits.
bool IsHighKey(int key)
{
    return key >= GlobalFlagLayout::HighBase;
}
bool IsByteOfFlags(int key)
{
    return IsHighKey(key) && (key - GlobalFlagLayout::HighBase) % GlobalFlagLayout::HighFlagsPerByte == 0;
}
bool IsLowFlag(int key)
{
    return IsWithin(key, 1, GlobalFlagLayout::LowLimit - 1);
}

/// Whether a range of values asks for a flag that is up.
bool FlagSetFromRange(int min, std::optional<int> max)
{
    // A least value of 1 asks for a raised flag if the upper limit is absent or above 0. The
    // ranges 0 to 0 and 0 to 1 ask for a lowered one, and so does a least value of 2.
    return min < 2 && min != 0 && (!max || *max > 0);
}

// Bit 0 belongs to the flag key + 1, bit 7 to key + 8. Bits in the or mask raise their flags, and
// bits missing from all three masks lower them. With an and mask of 0xFC, an or mask of 0x01 and
// an xor mask of 0, key + 1 goes up, key + 2 goes down and the other six aren't mentioned.
EffectPtr FlagsOfByte(int key, int andMask, int orMask, int xorMask)
{
    auto effect = std::make_shared<SetFlagsEffect>();
    for (int bit = 0; bit < 8; bit++) {
        const int mask = 1 << bit;
        const bool isSet = orMask & mask;
        const bool isKept = !isSet && (andMask & mask);
        const bool isToggled = xorMask & mask; // no effect says that
        if (!isKept && !isToggled)
            effect->Flags.push_back({key + 1 + bit, isSet});
    }
    return effect;
}

} // namespace

// The fixed ranges are tested before the flags, so a key in one of them is never taken for a flag.
// Key 50012 with a least value of 1 asks for at least one of item 12.
ConditionPtr GlobalRef::DecodeCondition(int key, int min, std::optional<int> max)
{
    // Those that ask for a range of values differ only in their first field.
    const auto range = [&]<class C>(C condition, int C::* what, int number) -> ConditionPtr {
        condition.*what = number;
        condition.Min = min;
        condition.Max = max;
        return std::make_shared<C>(condition);
    };
    const auto only = []<class C>(C condition, int C::* what, int number) -> ConditionPtr {
        condition.*what = number;
        return std::make_shared<C>(condition);
    };
    if (IsWithin(key, 30000, 30029))
        return range(VarCondition(), &VarCondition::Var, key - 30000);
    if (IsWithin(key, 40001, 40013))
        return range(PartyCondition(), &PartyCondition::Check, key - 40000);
    if (IsWithin(key, 50000, 50137)) {
        auto item = std::make_shared<HasItemCondition>();
        item->Item = key - 50000;
        item->AtLeast = min;
        item->AtMost = max;
        return item;
    }
    if (IsWithin(key, 51000, 51099))
        return only(HasNoteCondition(), &HasNoteCondition::Note, key - 51000);
    if (IsWithin(key, 52001, 52006))
        return only(SpellTimerActiveCondition(), &SpellTimerActiveCondition::Timer, key - 52000);
    if (IsWithin(key, 53000, 53100))
        return range(RandomCondition(), &RandomCondition::Bound, key - 53000);
    if (IsLowFlag(key) || (IsHighKey(key) && !IsByteOfFlags(key))) {
        auto flag = std::make_shared<FlagCondition>();
        flag->Flag = key;
        flag->Set = FlagSetFromRange(min, max);
        return flag;
    }
    return range(RawGlobalCondition(), &RawGlobalCondition::Key, key);
}

// The masks count only for a key that names a whole byte of flags; the other kinds use the value.
EffectPtr GlobalRef::DecodeEffect(int key, int andMask, int orMask, int xorMask, int value)
{
    if (IsWithin(key, SetVarEffect::VarRangeBase, SetVarEffect::VarRangeBase + SetVarEffect::VarRangeCount - 1)) {
        auto var = std::make_shared<SetVarEffect>();
        var->Var = key - SetVarEffect::VarRangeBase;
        var->Value = value;
        return var;
    }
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
    auto effect = std::make_shared<SetFlagEffect>();
    effect->Flag = key;
    effect->Set = true;
    effect->ForTicks = durationTicks;
    return effect;
}

// Bit 0 stands for chapter 1, so a mask of 5 gives chapters 1 and 3. Bits above the eighth are
// ignored.
std::vector<int> GlobalRef::ChaptersFromMask(int mask)
{
    std::vector<int> chapters;
    for (int bit = 0; bit < 8; bit++) {
        if (mask & 1 << bit)
            chapters.push_back(bit + 1);
    }
    return chapters;
}

// Key 0 stands for no flag and gives null, which callers must expect.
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
