/*
 * Gives the pack tests a player: a new game with recorded dialogs and sounds, and the moves of a
 * hand on the pack screen. A test usually fills containers, opens one, drags or clicks, and calls
 * Rest before it counts.
 */
#include "tests/game/ui/inventory/PackPlayer.hpp"

#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

PackPlayer::PackPlayer()
    : game([this](Services& s) {
          // The fakes go in as the game's services, so tests can read what was shown and heard.
          s.Put<IDialogManager>(dialogs);
          s.Put<IMenuSoundService>(sounds);
      })
{
    game.services.Get<IGameStateLoader>().LoadNewGame();
    packs = session.Containers.ActivePartyPacks();
}

void PackPlayer::Fill(RuntimeContainer& container, const std::vector<RuntimeItem>& items)
{
    container.Items.clear();
    for (const RuntimeItem& item : items)
        container.Items.push_back(std::make_shared<RuntimeItem>(item));
    container.Changed();
}

void PackPlayer::Open(int member)
{
    // Not waited for, because the visit lasts until the screen is left.
    Forget(game.services.Get<IPackVisits>().OpenMemberAsync(member));
    game.Play(0.5);
}

void PackPlayer::Open(const RuntimeContainerPtr& container, WorldEntityType kind)
{
    Forget(game.services.Get<IPackVisits>().OpenContainerAsync({.Container = container, .Kind = kind}));
    game.Play(0.5);
}

void PackPlayer::Leave()
{
    game.hand.Click("#imagebutton_1");
    game.Play(0.5);
}

std::string PackPlayer::CellOf(const RuntimeContainer& goods, int object) const
{
    const auto found = std::ranges::find_if(goods.Items, [&](const auto& item) { return item->ObjectId == object; });
    if (found == goods.Items.end())
        throw Errors::NotFound(fmt::format("no object {}", object));
    // Cells are numbered in the order of the goods, so the name holds only until that order
    // changes.
    return fmt::format("#item_slot_{}", found - goods.Items.begin());
}

void PackPlayer::Drag(Hand& hand, std::string_view from, std::string_view to)
{
    const Vec2 start = hand.Find(from)->Bound().Centre(), end = hand.Find(to)->Bound().Centre();
    hand.Move(start);
    hand.Press();
    hand.Move(start + Vec2{30, 30});
    hand.Move(end);
    hand.Release();
    // The goods may still be flying now; Rest waits for them.
    game.Frames(2);
}

void PackPlayer::Click(std::string_view what)
{
    game.hand.PointAt(what);
    game.hand.Press();
    game.hand.Release();
}

void PackPlayer::Rest()
{
    // Passes at once if nothing is in flight.
    game.PlayUntil([&] { return !game.hand.Sees("#drop_flight"); });
    game.Frames(2);
}

} // namespace Quillmere
