/*
 * Checks the contexts that connect a running session with the rules for moving items, using them
 * and casting spells. Each test builds a context from the sample game, hands it to a rule or reads
 * it, and then looks for the effect in the session itself.
 */
#include "game/core/session/RuleContexts.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
constexpr std::uint8_t Torch = 84, Crown = 53;

class RunningGame : public testing::Test {
protected:
    RunningGame() { BeginSampleGame(session); }

    // Returns the very item that lies in the pack, not a copy, so a test can hand it to the rules.
    RuntimeItemPtr Give(int character, RuntimeItem item)
    {
        const RuntimeContainerPtr pack = session.Containers.GetActorInventory(character);
        return pack->Items.emplace_back(std::make_shared<RuntimeItem>(item));
    }

    GameSession session;
};
} // namespace

TEST_F(RunningGame, GoodsMoveByWhatThePartyIs)
{
    const TransferContext context = RuleContexts::ForTransfer(session);
    const auto casts = [&](int character) {
        return context.IsCaster(*session.Containers.GetActorInventory(character));
    };
    EXPECT_EQ((std::vector{casts(0), casts(1), casts(2)}), (std::vector{false, false, true}));
    EXPECT_EQ(context.ConditionsOf(*session.Containers.GetActorInventory(2)), session.Party.ConditionsOf(2));
    // A pack that belongs to no actor of the session has no conditions, which is answered with
    // null.
    EXPECT_EQ(context.ConditionsOf(*MakePack()), nullptr);

    const int gold = session.Progress.PartyGold;
    const RuntimeContainerPtr chest = MakeContainer(SaveGameContainerType::Chest, {{Crown, 7}});
    InventoryTransfer::Move(chest, chest->Items[0], session.Containers.GetActorInventory(0), context);
    // Coins become party gold as they enter a pack: 7 crowns at 10 each make 70.
    EXPECT_EQ(session.Progress.PartyGold, gold + 70);
}

TEST_F(RunningGame, ATorchIsLitAndBurnsDown)
{
    const RuntimeItemPtr torch = Give(0, {Torch, 2});
    const auto context = RuleContexts::ForItemUse(session, 0);
    // The context is optional and is dereferenced below, so the test has to stop here if there is
    // none.
    ASSERT_TRUE(context);
    RuntimeContainer& pack = *session.Containers.GetActorInventory(0);
    InventoryUse::Use(pack, torch, nullptr, *session.Containers.ObjectInfo(), &*context);
    EXPECT_TRUE(session.Clock.HasTimer(TimerType::Light, 0));
    // There is no actor 17, and so no context.
    EXPECT_FALSE(RuleContexts::ForItemUse(session, 17));
}

TEST_F(RunningGame, ACasterKnowsHisSpellsAndHisStrength)
{
    // The modifier raises the effective pool by 20, but strength for casting is the caster's own.
    // It runs for 1800 units of two seconds, one hour, and the clock stands still here.
    constexpr int lent = 20; // by a potion
    const int own = session.Party.EffectivePool(2);
    session.Party.StatModifiersOf(2)[0] = {
        .Flags = static_cast<int>(ModifierFlags::Expires),
        .StatMask = 1 << static_cast<int>(ActorAttribute::Stamina),
        .Value = lent,
        .ExpiresAt = static_cast<std::uint32_t>(session.Progress.GameTimeIn2Seconds + 1800),
    };
    ASSERT_EQ(session.Party.EffectivePool(2), own + lent);
    const SpellCastContext context = RuleContexts::ForCasting(session, 2);
    EXPECT_EQ(context.KnownSpells, *session.Party.KnownSpellsOf(2));
    EXPECT_GT(SpellBook::Count(context.KnownSpells), 0);
    EXPECT_EQ(context.HealthStaminaPool, own);
    // An unknown caster still gets a context, with an empty pool.
    EXPECT_EQ(RuleContexts::ForCasting(session, 17).HealthStaminaPool, 0);
}
