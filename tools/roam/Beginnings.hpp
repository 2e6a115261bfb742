#pragma once

#include "engine/base/Random.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/world/TileEventTile.hpp"

#include <array>
#include <vector>

namespace Quillmere {
class GameSession;
}

namespace Quillmere::Roam {

/// Saves in the middle of everything: before a town, a fight, a trap or a chest, with a party that is rich or poor,
/// well or ill. Often something else waits in the same cell, too.
class Beginnings {
public:
    Beginnings();

    struct Beginning {
        Path save;
        std::string told;
    };
    /// The new beginning replaces the one before.
    Beginning Make(Random& random);
    /// Puts the land back as it was.
    void TidyUp();
    /// Where dialogues and temples send the party.
    const std::vector<TeleportDestination>& Destinations() const { return _flights->Destinations; }

private:
    struct Spot {
        int zone, x, y, chapter;
    };
    std::vector<Spot> GoodsIn(const GameSession& session) const;
    void Wear(GameSession& session, Random& random) const;
    std::string Crowd(const Spot& spot, Random& random);

    enum Kind : std::uint8_t { Towns, Buildings, Fights, Others, OfTests, Kinds };
    std::array<std::vector<Spot>, Kinds> _spots; // each kind comes as often, however many there are
    std::vector<TileEventTrigger> _triggers;     // all of them
    std::shared_ptr<const TeleportDestinationSet> _flights;
    std::vector<int> _temples; // by number: one flies from each to the others
    Path _crowded;             // a tile that isn't as it was
};

} // namespace Quillmere::Roam
