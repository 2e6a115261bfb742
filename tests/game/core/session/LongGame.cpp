/*
 * Plays the sample game at random for a long time and checks after each deed that goods are
 * neither lost nor doubled. Player picks a deed by dice, most deeds compare totals from before and
 * after, and LookAround then tests rules that must hold in every state. A second test now and then
 * loads a save into another session, lets the same time pass in both and compares them. The dice
 * start from a fixed seed, so a failing step can be repeated.
 */
#include "engine/base/Random.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/rules/trade/ShopVisit.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
constexpr int Money = 0; // where its groats are counted, among the kinds of goods

/// A player who does whatever the rules allow, without a plan.
class Player {
public:
    Player() { BeginSampleGame(*session); }

    void DoSomething()
    {
        // A deed listed more often is done more often: Move has three of twelve places, Find and
        // Use two each. A change to this list changes every later roll and so the whole run.
        constexpr void (Player::* deeds[])() = {
            &Player::Move, &Player::Move, &Player::Move, &Player::PutDown, &Player::Trade,       &Player::Find,
            &Player::Find, &Player::Use,  &Player::Use,  &Player::Rest,    &Player::ChangeParty, &Player::SaveAndLoad,
        };
        (this->*deeds[Roll(std::size(deeds))])();
        LookAround();
    }

    /// Whoever saves and loads has the same days before him as whoever doesn't.
    void GoOnBesideOneWhoLoads()
    {
        // Gives everybody a random condition and the clock a random timer, so that there is
        // something going on that a save has to carry over.
        for (const int character : session->Marching.ActivePartyIndices)
            ConditionEngine::Apply(*session->Party.ConditionsOf(character), AllActorConditions[Roll(7)], Roll(100));
        session->Clock.ScheduleTimer(static_cast<TimerType>(1 + Roll(4)), 1 + Roll(400), Roll(200000));
        session->Clock.AdvanceHours(1); // a save forgets that there is something to tell

        const auto other = std::make_shared<GameSession>();
        BeginSampleGame(*other);
        // The other game needs an upkeep service of its own, or its party would not live through
        // the hours as this one does.
        PartyUpkeepService theirs{other};
        const Data saved = SaveGameWriter::Write(*session, "Long").Bytes;
        Stream stream = Stream::Over(saved);
        other->Initialize(SaveGameExtractor::ExtractShared("", stream), GameSessionSource::LoadSave);
        // Set alike for both games. Here and on the next line the dice are rolled before the loop,
        // so that both get the same numbers.
        upkeep.RestQuality = theirs.RestQuality = 100 * Roll(2);
        const int ticks = Roll(4000), hours = Roll(60);
        for (GameSession* const game : {session.get(), other.get()}) {
            game->Clock.Advance(ticks);
            game->Clock.AdvanceHours(hours);
        }
        auto differences = SaveDiff::Compare(SaveGameWriter::Write(*session, "Long").Bytes,
                                             SaveGameWriter::Write(*other, "Long").Bytes);
        // What lies behind the last item of a container is whatever was there before
        std::erase_if(differences, [](const std::string& line) { return line.find(".Items[") != line.npos; });
        EXPECT_EQ(differences, std::vector<std::string>());
        // The two games own different objects, so items are compared by value. This makes up for
        // the item lines dropped from the comparison of the saves, as it looks only at items that
        // really exist.
        const auto same = [](const SessionContainers::Saved& a, const SessionContainers::Saved& b) {
            return std::ranges::equal(a.Container->Items, b.Container->Items,
                                      [](const RuntimeItemPtr& x, const RuntimeItemPtr& y) { return *x == *y; });
        };
        EXPECT_TRUE(std::ranges::equal(goods.All(), other->Containers.All(), same));
        // Otherwise a starving character could eat what Find hands out, and its totals would come
        // out short.
        for (int character = 0; character < session->Party.Count(); character++) // who is hungry eats what he gets
            session->Party.ConditionsOf(character)->Set(ActorCondition::Starving, 0);
    }

private:
    // Gives 0 up to but not including the bound, so a result can be used as an index.
    int Roll(int below) { return dice.Next(below); }
    // An empty list gives a default value without rolling, which for items and containers is null;
    // callers have to check for it.
    template <class T>
    T Any(const std::vector<T>& all)
    {
        return all.empty() ? T() : all[Roll(static_cast<int>(all.size()))];
    }
    RuntimeContainerPtr AnyPack() { return Any(goods.ActivePartyPacks()); }
    /// A chest, a bag, a pack or the ring; no shop.
    RuntimeContainerPtr AnyPlace()
    {
        std::vector<RuntimeContainerPtr> places;
        for (const auto& saved : goods.All()) {
            if (saved.Container->ContainerType != SaveGameContainerType::Free && !saved.Container->IsShop)
                places.push_back(saved.Container);
        }
        return Roll(2) ? AnyPack() : Any(places);
    }

    // Variable is an amount only for stacks and for keys on the ring, where 0 still counts as one.
    // For other kinds it says nothing about number, so they count as one. Crowns are turned into
    // groats: three of them add 3 * GroatsPerCrown to the money, and changing coins into gold
    // leaves the total as it was.
    void Add(std::map<int, int>& units, const RuntimeItem& item, bool onRing = false) const
    {
        const ObjectInfo& kind = goods.ObjectInfo()->KindOf(item.ObjectId);
        const bool isStack = onRing || kind.Has(ObjectFlags::Stackable | ObjectFlags::B8000);
        const int count = isStack ? std::max<int>(item.Variable, 1) : 1;
        if (item.ObjectId == ItemIds::Crown)
            units[Money] += count * MoneyFormatter::GroatsPerCrown;
        else
            units[item.ObjectId == ItemIds::Groat ? Money : item.ObjectId] += count;
    }
    /// How many there are of each kind, wherever they lie.
    std::map<int, int> Count() const
    {
        std::map<int, int> units{{Money, session->Progress.PartyGold}};
        for (const auto& saved : goods.All()) {
            // Goods in a free place belong to nobody and may vanish when it is claimed, so they
            // must not enter the totals.
            if (saved.Container->ContainerType == SaveGameContainerType::Free)
                continue;
            for (const RuntimeItemPtr& item : saved.Container->Items)
                Add(units, *item, saved.Container->ContainerType == SaveGameContainerType::SharedKeys);
        }
        return units;
    }

    void Find()
    {
        // Kind 84 is listed three times and so turns up in three of fifteen finds.
        constexpr std::uint8_t kinds[] = {18, 33, 45, 53, 54, 61, 62, 72, 82, 84, 84, 84, 86, 106, 107};
        const RuntimeItem found{kinds[Roll(std::size(kinds))], static_cast<std::uint8_t>(1 + Roll(5))};
        // The expected total grows only if the gift is accepted; a refused one must change
        // nothing. A copy is given away, so found keeps its amount even if the gift is merged into
        // a stack.
        auto expected = Count();
        if (InventoryAcquire::TryGive(std::make_shared<RuntimeItem>(found), goods.ActivePartyPacks(),
                                      RuleContexts::ForTransfer(*session)))
            Add(expected, found);
        EXPECT_EQ(Count(), expected) << ToText(found);
    }

    void Move()
    {
        const RuntimeContainerPtr from = AnyPlace();
        const RuntimeContainerPtr to = Roll(2) ? AnyPack() : AnyPlace();
        const RuntimeItemPtr item = from ? Any(from->Items) : nullptr;
        // The dice may choose an empty container, no container or the same one twice. Nothing is
        // put on the key ring by hand.
        if (!item || !to || from == to || to->ContainerType == SaveGameContainerType::SharedKeys)
            return;
        const auto before = Count();
        const TransferContext context = RuleContexts::ForTransfer(*session);
        // Taking everything is for places other than packs; with a pack the same roll falls
        // through to an ordinary transfer.
        if (const int how = Roll(3); how == 0 && !from->IsPack()) {
            InventoryTransfer::TakeAll(from, goods.ActivePartyPacks(), context);
        } else {
            // The amount runs from 0 to one more than allowed: with a maximum of 5 the roll gives
            // 0 to 6. Both ends must leave the totals intact.
            const auto plan = InventoryTransfer::Plan(from, item, to, context);
            if (how == 1 && plan.AllowShare)
                InventoryTransfer::Distribute(plan, goods.ActivePartyPacks(), context);
            else
                InventoryTransfer::Apply(plan, Roll(plan.MaxQuantity + 2), context.Objects);
        }
        EXPECT_EQ(Count(), before) << ToText(*item);
    }

    void PutDown()
    {
        const RuntimeContainerPtr pack = AnyPack();
        const RuntimeItemPtr item = Any(pack->Items);
        // Twenty spots 400 apart, so that bags are sometimes shared and sometimes new. Nothing
        // changes until the claim, so giving up below costs nothing.
        const GroundDropTarget ground = goods.ResolveGroundDropTarget(1, 700000 + 400 * Roll(20), 1000000);
        if (!item || !ground.Resolved() ||
            InventoryTransfer::LeavingRefusal(*pack, *item, RuleContexts::ForTransfer(*session)))
            return;
        const auto before = Count();
        const RuntimeContainerPtr bag = goods.Claim(ground);
        InventoryTransfer::Move(pack, item, bag, RuleContexts::ForTransfer(*session));
        // The move may have put nothing in, and the claimed bag would then stand empty.
        goods.ReleaseGroundBagIfEmpty(bag);
        // A recycled bag loses its old contents, so the totals may rightly differ.
        if (!ground.Recycled)
            EXPECT_EQ(Count(), before) << ToText(*item);
    }

    void Trade()
    {
        const RuntimeContainerPtr shop = goods.GetRuntimeContainerAt(15, 1, 7);
        const ShopVisit visit(shop, goods.ObjectInfo(), 100);
        const RuntimeContainerPtr pack = AnyPack();
        const RuntimeItemPtr item = Any(Roll(2) ? shop->Items : pack->Items);
        // The second round repeats the same answer after the item may already have changed hands.
        // The gold must not go below zero even then.
        for (int answers = 0; item && !item->Has(ItemFlags::Lit) && answers < 2; answers++) { // asked twice
            visit.Buy(item, *item, *pack, session->Progress.PartyGold, false);
            visit.Sell(item, *pack, session->Progress.PartyGold);
        }
        EXPECT_GE(session->Progress.PartyGold, 0);
    }

    void Use()
    {
        const int character = Any(session->Marching.ActivePartyIndices);
        const RuntimeContainerPtr pack = goods.GetActorInventory(character);
        const auto context = RuleContexts::ForItemUse(*session, character);
        // Half of the time the item is used on another from the same pack, which may also be the
        // item itself.
        if (const RuntimeItemPtr item = Any(pack->Items))
            InventoryUse::Use(*pack, item, Roll(2) ? Any(pack->Items) : nullptr, *goods.ObjectInfo(), &*context);
    }

    void Rest()
    {
        session->Clock.AdvanceHours(1 + Roll(8));
        session->Party.HealActiveParty(100);
    }

    void ChangeParty()
    {
        std::vector<std::uint8_t> members{0, 1, 2, 3, 4, 5};
        // Swaps the six about and keeps three, so nobody is listed twice. Between one and three of
        // them then become active.
        for (std::size_t i = 0; i < members.size(); i++)
            std::swap(members[i], members[Roll(6)]);
        members.resize(3);
        session->Party.SetActiveParty(1 + Roll(3), members);
        // The new members may be in another state than the old ones, so the death state is worked
        // out again.
        session->Party.RecomputePartyDeathState();
    }

    void SaveAndLoad()
    {
        const Data before = SaveGameWriter::Write(*session, "Long").Bytes;
        Stream stream = Stream::Over(before);
        session->Initialize(SaveGameExtractor::ExtractShared("", stream), GameSessionSource::LoadSave);
        const Data after = SaveGameWriter::Write(*session, "Long").Bytes;
        // Saving, loading and saving again must give the same bytes. The readable comparison is
        // made only if they differ.
        if (after != before)
            ADD_FAILURE() << fmt::format("{}", fmt::join(SaveDiff::Compare(before, after), "\n"));
    }

    void LookAround()
    {
        // Holds pointers, so it finds one object lying in two places and not two items that are
        // merely alike.
        std::set<RuntimeItemPtr> seen;
        bool isLit = false;
        for (const auto& saved : goods.All()) {
            if (saved.Container->ContainerType == SaveGameContainerType::Free)
                continue;
            EXPECT_LE(std::ssize(saved.Container->Items), saved.Container->Capacity) << "a save would drop the rest";
            for (const RuntimeItemPtr& item : saved.Container->Items) {
                EXPECT_TRUE(seen.insert(item).second) << ToText(*item) << " is in two places";
                isLit |= item->Has(ItemFlags::Lit);
            }
        }
        // Works both ways: a lit item without a timer would burn forever, and a timer without a
        // lit item would have nothing to put out.
        EXPECT_EQ(isLit, session->Clock.HasTimer(TimerType::Light, 0)) << "nobody can put it out";
    }

    LogLines log; // what everybody ate
    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    // Refers into the session, so it must be declared after it. Loading fills the same session
    // again, which keeps this reference good.
    SessionContainers& goods = session->Containers;
    PartyUpkeepService upkeep{session};
    Random dice{1};
};
} // namespace

TEST(LongGame, NothingIsLostOrDoubled)
{
    Player player;
    // Stops at the first failure, since later steps would only report its consequences; the trace
    // names the step.
    for (int step = 0; step < 4000 && !testing::Test::HasFailure(); step++) {
        SCOPED_TRACE(step);
        player.DoSomething();
    }
}

TEST(LongGame, GoesOnInTheSameWayAfterLoading)
{
    Player player;
    for (int step = 0; step < 150 && !testing::Test::HasFailure(); step++) {
        SCOPED_TRACE(step);
        player.DoSomething();
        // Every tenth step, starting with the first, which makes 15 comparisons in 150 steps.
        if (step % 10 == 0)
            player.GoOnBesideOneWhoLoads();
    }
}

} // namespace Quillmere
