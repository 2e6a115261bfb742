/*
 * Models tests of the story's state as trees of plain data. Leaves hold the numbers of a single
 * test, while AllOf and AnyOf hold further conditions. Nodes are held by shared pointers to const,
 * so trees can share a branch and can't change it through them. FamilyOf lists the concrete kinds,
 * so a new kind needs a place there besides its own description.
 */
#pragma once

#include "game/records/state/GlobalFlagLayout.hpp"

#include <limits>

namespace Quillmere {

/// A test of the story's state, as old files and dialogues make it. Conditions.hpp says what each means.
struct Condition {
    // Makes the kinds polymorphic, so that a pointer to the base can be cast to the right one at
    // run time.
    virtual ~Condition() = default;

protected:
    // Protected, so that outside code can't make a bare Condition or copy one through the base,
    // which would lose the fields of its kind.
    Condition() = default;
    Condition(const Condition&) = default;
    Condition& operator=(const Condition&) = default;
};
using ConditionPtr = std::shared_ptr<const Condition>;

struct FlagCondition final : Condition {
    int Flag = 0;
    bool Set = false;
};
BOOST_DESCRIBE_STRUCT(FlagCondition, (), (Flag, Set))

struct VarCondition final : Condition {
    int Var = 0;
    int Min = 0;
    // Unset is kept apart from 0, which is a value like any other.
    std::optional<int> Max;
};
BOOST_DESCRIBE_STRUCT(VarCondition, (), (Var, Min, Max))

struct HasItemCondition final : Condition {
    int Item = 0;
    int AtLeast = 0;
    std::optional<int> AtMost;
};
BOOST_DESCRIBE_STRUCT(HasItemCondition, (), (Item, AtLeast, AtMost))

struct AllOf final : Condition {
    // Shared pointers compare by address, so equal conditions that were built separately don't
    // count as equal.
    std::vector<ConditionPtr> Conditions;
};

struct AnyOf final : Condition {
    std::vector<ConditionPtr> Conditions;
};

struct PartyCondition final : Condition {
    int Check = 0;
    int Min = 0;
    std::optional<int> Max;
};
BOOST_DESCRIBE_STRUCT(PartyCondition, (), (Check, Min, Max))

struct HasNoteCondition final : Condition {
    int Note = 0;
};
BOOST_DESCRIBE_STRUCT(HasNoteCondition, (), (Note))

struct SpellTimerActiveCondition final : Condition {
    int Timer = 0;
};
BOOST_DESCRIBE_STRUCT(SpellTimerActiveCondition, (), (Timer))

/// Holds by chance, and draws anew each time it is asked.
struct RandomCondition final : Condition {
    int Bound = 0;
    int Min = 0;
    std::optional<int> Max;
};
BOOST_DESCRIBE_STRUCT(RandomCondition, (), (Bound, Min, Max))

struct InChapters final : Condition {
    std::vector<int> Chapters;
};
BOOST_DESCRIBE_STRUCT(InChapters, (), (Chapters))

/// A key without a known meaning.
struct RawGlobalCondition final : Condition {
    int Key = 0;
    int Min = 0;
    std::optional<int> Max;
};
BOOST_DESCRIBE_STRUCT(RawGlobalCondition, (), (Key, Min, Max))

struct RawFlagBits final : Condition {
    int Group = 0;
    std::vector<BitState> Bits;
};
BOOST_DESCRIBE_STRUCT(RawFlagBits, (), (Group, Bits))

template <>
struct FamilyOf<Condition>
    : Family<Condition, FlagCondition, VarCondition, HasItemCondition, AllOf, AnyOf, PartyCondition, HasNoteCondition,
             SpellTimerActiveCondition, RandomCondition, InChapters, RawGlobalCondition, RawFlagBits> {};

// These two hold ConditionPtr, so their fields lead back to the whole family. FamilyOf stands
// before them because a specialisation must be declared before anything instantiates it.
BOOST_DESCRIBE_STRUCT(AllOf, (), (Conditions))
BOOST_DESCRIBE_STRUCT(AnyOf, (), (Conditions))

extern template const TypeInfo& TypeOf<std::shared_ptr<const Condition>>();

} // namespace Quillmere
