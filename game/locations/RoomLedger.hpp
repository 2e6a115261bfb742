#pragma once

#include "game/records/locations/GdsSceneRules.hpp"

#include <memory>

namespace Quillmere {

class GameSession;
class RuntimeContainer;

/// What a room sells or holds, what dialogues may know of that, and the money it has for players.
class RoomLedger {
public:
    RoomLedger(std::shared_ptr<GameSession> session, GdsSceneRules::Room room)
        : _session(std::move(session)), _room(room)
    {
    }

    /// Null for none.
    std::shared_ptr<RuntimeContainer> Goods() const;

    /// A new chapter brings new money.
    void Restock() const;
    void TellWhatIsMended() const;
    /// Lets a dialogue see the room's money, and change it.
    void LendFund() const;
    void TakeFundBack() const;

private:
    const std::shared_ptr<GameSession> _session;
    const GdsSceneRules::Room _room;
};

} // namespace Quillmere
