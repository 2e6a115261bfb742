#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "tools/dev/GameAssets.hpp"

namespace Quillmere::Tools {

/// Runs fights with the party of a save, or else of a new game, without showing a zone.
class FightGround {
public:
    explicit FightGround(const Path& gameFolder, const Path& save = {});

    std::shared_ptr<GameSession> Session;

    /// Starts an encounter, or a trap.
    std::shared_ptr<CombatRuntime> Open(int encounter, std::uint64_t seed);
    /// Ends the fight as the game does, and brings the party back to where it was.
    void Close(CombatRuntime& fight);

private:
    FightOpening Find(int encounter);

    const Path _folder;
    const GameAssets _assets;
    std::shared_ptr<IResourceProviderService> _resources;
    std::shared_ptr<const FightFiles> _files;
    SessionPlace _before;
};

} // namespace Quillmere::Tools
