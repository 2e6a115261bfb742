#pragma once

#include "engine/base/Random.hpp"

#include <gtest/gtest.h>
#include <vector>

namespace Quillmere {

/// Dice that roll the given numbers. The test fails when a roll is missing or left over, or is too high for the die.
class ScriptedDice {
public:
    ScriptedDice(std::vector<int> rolls) : _rolls(std::move(rolls)) {}
    ~ScriptedDice() { EXPECT_EQ(_used, _rolls.size()) << "rolls"; }
    ScriptedDice(const ScriptedDice&) = delete;
    ScriptedDice& operator=(const ScriptedDice&) = delete;

    /// The dice stay valid as long as this object.
    operator Dice()
    {
        return [this](int below) {
            const int roll = _rolls.at(_used++);
            EXPECT_LT(roll, below) << "roll " << _used;
            return roll;
        };
    }

private:
    std::vector<int> _rolls;
    std::size_t _used = 0;
};

} // namespace Quillmere
