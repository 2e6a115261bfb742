/*
 * Checks how animation rules served from outside are merged with the shipped ones. A fake resource
 * service hands out whatever rules a test has put into it, the fixture loads them, and the test
 * compares the rules in effect and the warnings in the log. The loaded rules are shared state that
 * is reached without an object, so the fixture forgets them before it loads.
 */
#include "game/combat/creatures/CreatureAnimations.hpp"

#include "engine/base/Errors.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// Serves the rules as a mod has changed them.
class ServedRules final : public IResourceProviderService, public OwnsFlows {
public:
    // Null until a test sets it; a null stands for a load that brought nothing.
    std::shared_ptr<CreatureAnimationRules> rules;

    void ReleaseAssets(AssetOwner) override {}

protected:
    Task<std::shared_ptr<void>> LoadAsync(std::string, const TypeInfo&, AssetOwner) override { co_return rules; }
};

class CreatureAnimationsTest : public testing::Test, public TestLoop {
protected:
    /// What is in effect after a load.
    AnimationRule Load(CreatureAnimationKind kind)
    {
        // Without this the load would keep what an earlier one had brought, as the last test
        // shows.
        CreatureAnimations::Forget();
        CreatureAnimations::LoadAsync(service, nullptr).Result();
        return CreatureAnimations::Rules()->Animations.at(kind);
    }

    std::shared_ptr<ServedRules> service = std::make_shared<ServedRules>();
    CreatureAnimationRules shipped = CreatureAnimationRules::CreateShipped();
    LogLines log;
};

} // namespace

TEST_F(CreatureAnimationsTest, ModsChangeTheTimingAlone)
{
    using enum CreatureAnimationKind;
    // A copy, so that the shipped rules stay unchanged as the measure to compare with.
    service->rules = std::make_shared<CreatureAnimationRules>(shipped);
    AnimationRule& swing = service->rules->Animations[Swing];
    swing.Duration = {.Ms = 120};
    swing.Direction = PlayDirection::PingPong;
    swing.Slot = 9;
    // An animation that is left out comes back whole from the shipped rules, with a warning of its
    // own.
    service->rules->Animations.erase(Cast);

    AnimationRule expected = shipped.Animations[Swing];
    expected.Duration = {.Ms = 120};
    expected.Direction = PlayDirection::PingPong;
    EXPECT_EQ(Load(Swing), expected);
    EXPECT_EQ(swing.Slot, 9); // others may share what was served
    EXPECT_EQ(CreatureAnimations::Rules()->Animations.at(Cast), shipped.Animations[Cast]);
    EXPECT_EQ(log.All(), (std::vector<std::string>{
                             "Warning CreatureAnimations: Creature animation rules: Swing.Slot reset to the shipped "
                             "value; a mod may change only the timing.",
                             "Warning CreatureAnimations: Creature animation rules: Cast.the whole animation reset to "
                             "the shipped value; it is missing.",
                         }));
}

TEST_F(CreatureAnimationsTest, BadTimesArePutBack)
{
    // A time that stays is either a fixed Ms above 0 without a First, or a range whose Min isn't
    // greater than its Max. A range may do without First, but a First that is given must be above
    // 0: 1 stays, 0 doesn't.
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
        // A fresh copy for each case, so that a bad time can't linger into the next.
        service->rules = std::make_shared<CreatureAnimationRules>(shipped);
        AnimationRule& idle = service->rules->Animations[CreatureAnimationKind::Idle];
        idle.Duration = duration;
        EXPECT_EQ(Load(CreatureAnimationKind::Idle).Duration == duration, stays) << ToText(duration);
    }
}

TEST_F(CreatureAnimationsTest, RulesOfTheGameServeUntilOthersLoad)
{
    const auto before = CreatureAnimations::Rules();
    EXPECT_EQ(*before, shipped);
    // This compares pointers: asking twice gives the same object, not an equal one.
    EXPECT_EQ(CreatureAnimations::Rules(), before);

    // No rules were set, so the service answers with null and the shipped ones stay in effect.
    EXPECT_EQ(Load(CreatureAnimationKind::Idle), shipped.Animations[CreatureAnimationKind::Idle]);
    EXPECT_EQ(log.Text(), "Warning CreatureAnimations: CREATANI.DAT did not load (nothing was served); using the "
                          "shipped rules.");
    const auto loaded = CreatureAnimations::Rules();
    // A second load without Forget in between leaves the very same object in place.
    CreatureAnimations::LoadAsync(service, nullptr).Result();
    EXPECT_EQ(CreatureAnimations::Rules(), loaded);
    CreatureAnimations::Forget();
    EXPECT_EQ(CreatureAnimations::Rules(), before);
}
