/*
 * Lets a random player do a thousand things with packs, a chest and bags on the ground, and checks
 * after each step that no goods were lost or doubled. Before a step the test notes what the nearby
 * bag holds if it is due to be recycled; after it, the sum of all goods must equal the last one,
 * less rations eaten and the contents of such a bag. The sums cover all containers and the purse,
 * so it does not matter where things lie.
 */
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "tests/game/ui/inventory/PackPlayer.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

#include <random>

using namespace Quillmere;

namespace {

enum : std::uint8_t { Staff = 1, LampSalt = 14, Crown = 53, Groat = 54, Ration = 72 };

/// Somebody who does anything with anything, and whoever counts the goods after him.
class Chaos : public PackPlayer {
public:
    explicit Chaos(bool isEnhanced)
    {
        // Set in both cases, so the run does not depend on what an earlier test has left.
        GameOptions::Enhanced.Set(isEnhanced);
        int bags = 3; // the zone has no more
        for (const RuntimeContainerPtr& slot : session.Containers.PoolRecordsInZone(session.Place.CurrentZone)) {
            // Only free slots count down: the first three keep their room and later ones lose it.
            // With so few, bags must soon be recycled, which the test insists on at the end.
            if (slot->ContainerType == SaveGameContainerType::Free && bags-- <= 0)
                slot->Capacity = 0;
        }
    }

    void Play(int step)
    {
        // A step does one thing: it opens a screen if there is none, answers a question about
        // amounts if one is asked, and otherwise picks one of twelve cases. Seven of these, 5 to
        // 11, are drags.
        if (!_navigator.Current())
            return OpenSomething();
        if (game.hand.Sees("#quantity_picker"))
            return Answer();
        switch (Any(12)) {
        case 0:
            return LeaveAnyhow();
        case 1:
        case 2:
            return Click(AnyPlace());
        case 3:
            if (const auto cell = AnyCell())
                Click(*cell);
            return;
        case 4:
            // Makes one of the first three members hungry, so that food dragged about later may be
            // eaten.
            session.Party.ConditionsOf(session.Marching.ActivePartyIndices[Any(3)])->Set(ActorCondition::Starving, 20);
            return;
        default:
            if (const auto cell = AnyCell())
                Drag(*cell, Any(4) == 0 ? *AnyCell() : AnyPlace());
        }
        // Only drags come this far. On every fourth step the goods are left in flight, so the next
        // step acts in the middle of it.
        if (step % 4 != 0)
            Rest();
    }

    using Goods = std::map<int, int>; // by object
    Goods GoodsIn(const RuntimeContainer& container) const
    {
        Goods goods;
        for (const RuntimeItemPtr& item : container.Items) {
            const ObjectInfo& kind = session.Containers.ObjectInfo()->KindOf(item->ObjectId);
            // Kinds that stack or carry the other flag, and whatever lies among the shared keys,
            // count by their amount. Anything else counts as one, so a sword with 80 is still one
            // sword.
            const bool counts = kind.Has(ObjectFlags::Stackable) || kind.Has(ObjectFlags::B8000) ||
                                container.ContainerType == SaveGameContainerType::SharedKeys;
            goods[item->ObjectId] += counts ? item->Variable : 1;
            if (item->ObjectId == Staff)
                goods[LampSalt] += item->Variable; // the staff takes up all that is dropped on it
        }
        return goods;
    }
    /// All that there is, coins and purse as groats.
    Goods All() const
    {
        Goods all;
        for (const auto& saved : session.Containers.All())
            for (const auto& [object, count] : GoodsIn(*saved.Container))
                all[object] += count;
        // Coins may turn into purse money, so all of it is put into one sum: 3 crowns, 4 groats
        // and a purse of 20 make 54. Crowns are then erased, so they are not counted twice.
        all[Groat] += 10 * all[Crown] + session.Progress.PartyGold;
        all.erase(Crown);
        return all;
    }
    int Starving() const
    {
        return static_cast<int>(std::ranges::count_if(session.Marching.ActivePartyIndices, [&](int character) {
            return session.Party.ConditionsOf(character)->Has(ActorCondition::Starving);
        }));
    }

private:
    // The limit must be above zero. The generator has no seed of its own, so it starts alike each
    // time and a failing step can be reached again.
    int Any(int below) { return static_cast<int>(_random() % static_cast<unsigned>(below)); }
    std::string AnyPlace()
    {
        std::vector<const char*> places{"#hotspot_2", "#hotspot_3", "#hotspot_4", "#hotspot_32", "#panel_bg"};
        // These two buttons move many things at once. They are chosen only while they can be seen,
        // and then just one time in eight.
        for (const char* const place : {"#get_all", "#share_all"}) {
            if (game.hand.Sees(place) && Any(8) == 0)
                return place;
        }
        return places[Any(std::ssize(places))];
    }
    std::optional<std::string> AnyCell()
    {
        std::vector<std::string> cells;
        for (const Ui::ElementPtr& cell :
             game.panel.Root().FindAll([](const auto& e) { return e.HasClass("item-cell"); }))
            cells.push_back("#" + cell->Name());
        // Nothing is drawn from an empty list, which would mean dividing by zero.
        return cells.empty() ? std::nullopt : std::optional(cells[Any(std::ssize(cells))]);
    }
    void OpenSomething()
    {
        // Moves on by 0, 1000 or 2000, so that goods dropped later may need another bag.
        session.Place.PositionX += 1000 * Any(3); // the party has moved on, or not
        const auto bags = session.Containers.GroundBagsInZone(session.Place.CurrentZone);
        switch (Any(3)) {
        case 0:
            return Open(chest);
        case 1:
            if (!bags.empty())
                return Open(bags[Any(std::ssize(bags))], WorldEntityType::Bag);
            // Without a bag to open, a member's pack is opened instead.
            [[fallthrough]];
        default:
            return Open(Any(3));
        }
    }
    void Answer()
    {
        constexpr const char* buttons[] = {"#qty_btn_34", "#qty_btn_74", "#qty_btn_81", "#qty_btn_31"};
        // Stays until the question is gone, by an answer, by escape or because all screens were
        // cleared. A button that cannot be seen is passed over and the draw repeated.
        while (game.hand.Sees("#quantity_picker")) {
            if (Any(6) == 0)
                game.Tap("<Keyboard>/escape");
            else if (const char* const button = buttons[Any(std::size(buttons))]; game.hand.Sees(button))
                game.hand.Click(button);
            if (Any(20) == 0)
                game.Finish(_navigator.Clear());
            game.Frames(2);
        }
    }
    void LeaveAnyhow()
    {
        // Half of the time the screens are cleared from outside, without the button that a player
        // would use.
        if (Any(2) == 0)
            game.Finish(_navigator.Clear());
        else
            Leave();
    }

    ScreenNavigator& _navigator = game.services.Get<ScreenNavigator>();
    std::mt19937 _random;

public:
    const RuntimeContainerPtr chest = session.Containers.GetRuntimeContainerAt(2, 1364000, 1300000);
};

} // namespace

// Runs with the old rules and with the enhanced ones.
class PackChaos : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(OldAndEnhanced, PackChaos, testing::Bool());

TEST_P(PackChaos, NothingIsLostOrDoubled)
{
    Chaos player(GetParam());
    // Without the chest, OpenSomething would have nothing to open in one case of three.
    ASSERT_TRUE(player.chest);
    Chaos::Goods before = player.All();
    int starving = player.Starving(), recycled = 0, eaten = 0;
    for (int step = 0; step < 1000; step++) {
        const GameSession& session = player.session;
        // Looked up before the step, because a recycled bag no longer holds its old goods
        // afterwards.
        const GroundDropTarget ground = player.session.Containers.ResolveGroundDropTarget(
            session.Place.CurrentZone, session.Place.PositionX, session.Place.PositionY);
        const Chaos::Goods bag = ground.Recycled ? player.GoodsIn(*ground.Container) : Chaos::Goods();
        player.Play(step);

        const Chaos::Goods now = player.All();
        Chaos::Goods expected = before;
        // Each member who stops starving must have cost one ration: from 2 starving to 1 makes one
        // less. When the step has made somebody hungry the difference is negative and counts as 0.
        const int fed = std::max(0, starving - player.Starving());
        expected[Ration] -= fed;
        eaten += fed;
        // A bag due to be recycled is touched only if something is put down, so its goods are
        // taken off only when the sums do not match without that.
        if (now != expected && ground.Recycled) {
            for (const auto& [object, count] : bag) {
                expected[object] -= count;
                // An entry of zero is not equal to a missing one when maps are compared.
                if (expected[object] == 0)
                    expected.erase(object);
            }
            recycled++;
        }
        ASSERT_EQ(now, expected) << "in step " << step;
        // The next step is measured against this one, so a failure names the very step that caused
        // it.
        before = now;
        starving = player.Starving();
    }
    // Shows that the run really came to both special cases, or their sums would not have been
    // tested.
    EXPECT_GT(eaten, 0);
    EXPECT_GT(recycled, 0);
}
