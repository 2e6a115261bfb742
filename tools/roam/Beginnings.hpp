#pragma once

#include "engine/base/Random.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/world/TileEventTile.hpp"

#include <array>
#include <vector>

namespace Quillmere {
class GameSession;
struct ObjectInfoSet;
} // namespace Quillmere

namespace Quillmere::Roam {

/// Makes saves from which a random player begins: just before a town, a fight, a trap or a chest, with a party that is
/// rich or poor, well or ill.
class Beginnings {
public:
    Beginnings();

    struct Beginning {
        Path save;
        std::string told;
    };
    /// Replaces the beginning before.
    Beginning Make(Random& random);
    /// Restores the files of the game that `Make` has changed.
    void TidyUp();
    /// All places to which dialogues and temples send the party.
    const std::vector<TeleportDestination>& Destinations() const { return _flights->Destinations; }

private:
    struct Spot {
        int zone, x, y, chapter;
    };
    std::vector<Spot> GoodsIn(const GameSession& session) const;
    void Wear(GameSession& session, Random& random) const;
    void Age(GameSession& session, Random& random) const;
    void LeaveTraces(GameSession& session, Random& random) const;
    std::string Crowd(const Spot& spot, Random& random);

    enum Kind : std::uint8_t { Towns, Buildings, Fights, Others, OfTests, Kinds };
    std::array<std::vector<Spot>, Kinds> _spots; // each kind is picked equally often, however many there are
    std::vector<TileEventTrigger> _triggers;
    std::shared_ptr<const TeleportDestinationSet> _flights;
    std::shared_ptr<const ObjectInfoSet> _kinds;
    std::vector<int> _temples;
    Path _crowded; // the file of the tile that `Make` has changed
};

} // namespace Quillmere::Roam
