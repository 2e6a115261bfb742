/*
 * Checks which creature animation rules are in effect after a mod's table has been served: its
 * timing is taken over, and what it may not change, leaves out or gets wrong goes back to the
 * shipped value with a warning. The rules are held statically by CreatureAnimations and outlive a
 * fixture, so they have to be forgotten before a load that should count.
 */
#include "game/combat/creatures/CreatureAnimations.hpp"

#include "engine/base/Errors.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

class CreatureAnimationsTest : public testing::Test {
protected:
    /// What is in effect after a load.
    AnimationRule Load(CreatureAnimationKind kind)
    {
        // A Load on top of loaded rules leaves the same object in place, as the last test shows.
        // Without Forget the later cases of a table could be judged by the rules of the first.
        CreatureAnimations::Forget();
        CreatureAnimations::Load(service);
        return CreatureAnimations::Rules()->Animations.at(kind);
    }

    ScriptedResources service;
    CreatureAnimationRules shipped = CreatureAnimationRules::CreateShipped();
    LogLines log;
};

} // namespace

TEST_F(CreatureAnimationsTest, ModsChangeTheTimingAlone)
{
    using enum CreatureAnimationKind;
    CreatureAnimationRules served = shipped;
    AnimationRule& swing = served.Animations[Swing];
    swing.Duration = {.Ms = 120};
    swing.Direction = PlayDirection::PingPong;
    // The slot is refused while the duration and direction of the same rule are kept, so the reset
    // works field by field and not on the whole animation.
    swing.Slot = 9;
    served.Animations.erase(Cast);
    service.Serve(CreatureAnimationRules::ResourceId, served);

    AnimationRule expected = shipped.Animations[Swing];
    expected.Duration = {.Ms = 120};
    expected.Direction = PlayDirection::PingPong;
    EXPECT_EQ(Load(Swing), expected);
    EXPECT_EQ(CreatureAnimations::Rules()->Animations.at(Cast), shipped.Animations[Cast]);
    // The complete list is compared, which also proves that the accepted changes cause no warning.
    EXPECT_EQ(log.All(), (std::vector<std::string>{
                             "Warning CreatureAnimations: Creature animation rules: Swing.Slot reset to the shipped "
                             "value; a mod may change only the timing.",
                             "Warning CreatureAnimations: Creature animation rules: Cast.the whole animation reset to "
                             "the shipped value; it is missing.",
                         }));
}

TEST_F(CreatureAnimationsTest, BadTimesArePutBack)
{
    // The flag says whether the duration is kept. It must be either a positive Ms by itself or a
    // Min and Max in the right order, equal ones included, to which a positive First may be added.
    // Ms with First, Min without Max, and nothing at all are refused.
    const std::pair<AnimationDuration, bool> cases[] = {
        {{.Ms = 1}, true},
        {{.Ms = 0}, false},
        {{.Ms = 80, .First = 40}, false},
        {{.Min = 100, .Max = 100}, true},
        {{.First = 1, .Min = 100, .Max = 200}, true},
        {{.First = 0, .Min = 100, .Max = 200}, false},
        {{.Min = 200, .Max = 100}, false},
        {{.Min = 200}, false},
        {{}, false},
    };
    for (const auto& [duration, stays] : cases) {
        CreatureAnimationRules served = shipped;
        served.Animations[CreatureAnimationKind::Idle].Duration = duration;
        service.Serve(CreatureAnimationRules::ResourceId, served);
        // A refused duration is replaced by the shipped one, so it no longer equals what was
        // served.
        EXPECT_EQ(Load(CreatureAnimationKind::Idle).Duration == duration, stays) << ToText(duration);
    }
}

TEST_F(CreatureAnimationsTest, RulesOfTheGameServeUntilOthersLoad)
{
    const auto before = CreatureAnimations::Rules();
    EXPECT_EQ(*before, shipped);
    EXPECT_EQ(CreatureAnimations::Rules(), before);

    EXPECT_EQ(Load(CreatureAnimationKind::Idle), shipped.Animations[CreatureAnimationKind::Idle]);
    EXPECT_EQ(log.Text(), "Warning CreatureAnimations: CREATANI.DAT did not load (nothing was served); using the "
                          "shipped rules.");
    const auto loaded = CreatureAnimations::Rules();
    CreatureAnimations::Load(service);
    // These are comparisons of pointers: loading again keeps the very object, and forgetting
    // brings back the one from before the load rather than an equal copy.
    EXPECT_EQ(CreatureAnimations::Rules(), loaded);
    CreatureAnimations::Forget();
    EXPECT_EQ(CreatureAnimations::Rules(), before);
}
