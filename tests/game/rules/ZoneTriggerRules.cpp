#include "game/rules/ZoneTriggerRules.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ZoneTriggerRules, TheWayOutAsksFirst)
{
    EXPECT_TRUE(ZoneTriggerRules::CrossesAfterPrompt(5, true)); // a yes, though the dialogue's result for it is 0
    EXPECT_FALSE(ZoneTriggerRules::CrossesAfterPrompt(5, false));
    EXPECT_TRUE(ZoneTriggerRules::CrossesAfterPrompt(5, ZoneTriggerRules::ProceedResult));
    EXPECT_FALSE(ZoneTriggerRules::CrossesAfterPrompt(5, 1));
    EXPECT_FALSE(ZoneTriggerRules::CrossesAfterPrompt(0, true)); // an exit that can't ask is closed
}
