#pragma once

#include "game/records/locations/GdsSceneRules.hpp"

#include <memory>

namespace Quillmere {

class GameSession;
class RuntimeContainer;

/// The goods of a room in a town, and the money that an inn pays to musicians.
class RoomLedger {
public:
    RoomLedger(std::shared_ptr<GameSession> session, GdsSceneRules::Room room)
        : _session(std::move(session)), _room(room)
    {
    }

    /// Null when the room has none.
    std::shared_ptr<RuntimeContainer> Goods() const;
    /// Its goods, or a copy of what the old game's files hold for it. Null without prices.
    std::shared_ptr<RuntimeContainer> Prices() const;

    /// Fills up the money for musicians, once in each chapter.
    void RestockFund() const;
    /// Tells dialogues which kinds of goods are repaired in this room.
    void TellWhatIsMended() const;
    /// Lets dialogues see and change the money for musicians, until `TakeFundBack`.
    void LendFund() const;
    void TakeFundBack() const;

private:
    const std::shared_ptr<GameSession> _session;
    const GdsSceneRules::Room _room;
};

} // namespace Quillmere
