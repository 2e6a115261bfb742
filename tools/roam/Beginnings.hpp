#pragma once

#include "engine/base/Random.hpp"
#include "engine/base/Stream.hpp"

#include <array>
#include <vector>

namespace Quillmere {
class GameSession;
}

namespace Quillmere::Roam {

/// Saves in the middle of everything: before a town, a fight, a trap or a chest, with a party that is rich or poor,
/// well or ill.
class Beginnings {
public:
    Beginnings();

    struct Beginning {
        Path save;
        std::string told;
    };
    /// It stands in the place of the one before.
    Beginning Make(Random& random) const;

private:
    struct Spot {
        int zone, x, y, chapter;
    };
    std::vector<Spot> GoodsIn(const GameSession& session) const;
    void Wear(GameSession& session, Random& random) const;

    enum Kind : std::uint8_t { Towns, Buildings, Fights, Others, OfTests, Kinds };
    std::array<std::vector<Spot>, Kinds> _spots; // each kind comes as often, however many there are
    std::vector<int> _temples;                   // by number: one flies from each to the others
};

} // namespace Quillmere::Roam
