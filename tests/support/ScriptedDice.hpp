#pragma once

#include "engine/base/Random.hpp"

#include <gtest/gtest.h>
#include <vector>

namespace Quillmere {

/// Dice that roll a script. A roll too many, one too few, and one that such a die doesn't have fail the test.
class ScriptedDice {
public:
    ScriptedDice(std::vector<int> rolls) : _rolls(std::move(rolls)) {}
    ~ScriptedDice() { EXPECT_EQ(_used, _rolls.size()) << "rolls"; }
    ScriptedDice(const ScriptedDice&) = delete;
    ScriptedDice& operator=(const ScriptedDice&) = delete;

    /// They roll on with this object.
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
