#pragma once

#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/ScriptedSounds.hpp"

namespace Quillmere {

/// Somebody who opens packs in a new game. Dialogues are read at once.
class PackPlayer {
public:
    PackPlayer();

    // Tansy, Borage and Sorrel
    const RuntimeContainerPtr& PackOf(int member) const { return packs[member]; }
    /// Into a pack, in place of all that it held.
    static void Fill(RuntimeContainer& container, const std::vector<RuntimeItem>& items);

    void Open(int member);
    void Open(const RuntimeContainerPtr& container, WorldEntityType kind = WorldEntityType::Container);
    void Leave();

    /// The cell of an item of the goods that show: "#item_slot_3". Throws when there is none.
    std::string CellOf(const RuntimeContainer& goods, int object) const;
    /// With a hand, in panel units.
    void Drag(Hand& hand, std::string_view from, std::string_view to);
    void Drag(std::string_view from, std::string_view to) { Drag(game.hand, from, to); }
    void Click(std::string_view what);
    /// Until nothing flies any more.
    void Rest();

    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    std::shared_ptr<ScriptedSounds> sounds = std::make_shared<ScriptedSounds>();
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
    std::vector<RuntimeContainerPtr> packs;
};

} // namespace Quillmere
