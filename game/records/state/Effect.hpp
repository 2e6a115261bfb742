/*
 * Describes changes of global keys as plain data: one flag, several flags, one variable, a raw
 * key, or single bits of a group. Each kind derives from Effect, has its members described for
 * reflection, and is listed in FamilyOf. EffectPtr shares effects as constants, so one effect can
 * hang on several records.
 */
#pragma once

#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

/// A change of the story's state. Conditions.hpp applies it.
struct Effect {
    virtual ~Effect() = default;

protected:
    // Protected, so an Effect can't be created or sliced by a copy on its own, only as part of a
    // derived kind.
    Effect() = default;
    Effect(const Effect&) = default;
    Effect& operator=(const Effect&) = default;
};
using EffectPtr = std::shared_ptr<const Effect>;

struct SetFlagEffect final : Effect {
    int Flag = 0;
    bool Set = false;
    std::optional<std::uint32_t> ForTicks; // after this time the flag is cleared again
};
BOOST_DESCRIBE_STRUCT(SetFlagEffect, (), (Flag, Set, ForTicks))

struct SetFlagsEffect final : Effect {
    std::vector<FlagState> Flags;
};
BOOST_DESCRIBE_STRUCT(SetFlagsEffect, (), (Flags))

struct SetVarEffect final : Effect {
    static constexpr int VarRangeBase = GlobalKeys::Vars;
    static constexpr int VarRangeCount = GlobalKeys::VarCount;

    int Var = 0;
    int Value = 0;

    // Var counts from the first variable key: Var 7 is key 30007, the chapter.
    int GlobalKey() const { return Var + VarRangeBase; }
};
BOOST_DESCRIBE_STRUCT(SetVarEffect, (), (Var, Value, GlobalKey))

struct RawGlobalWriteEffect final : Effect {
    int Key = 0;
    int Value = 0;
};
BOOST_DESCRIBE_STRUCT(RawGlobalWriteEffect, (), (Key, Value))

struct SetFlagBitsEffect final : Effect {
    int Group = 0;
    std::vector<BitState> Bits;
};
BOOST_DESCRIBE_STRUCT(SetFlagBitsEffect, (), (Group, Bits))

template <>
struct FamilyOf<Effect>
    : Family<Effect, SetFlagEffect, SetFlagsEffect, SetVarEffect, RawGlobalWriteEffect, SetFlagBitsEffect> {};

extern template const TypeInfo& TypeOf<std::shared_ptr<const Effect>>();

} // namespace Quillmere
