#pragma once

#include "engine/base/Signal.hpp"

#include <map>
#include <string>
#include <vector>

namespace Quillmere {
class GameSession;
}

namespace Quillmere::Roam {

/// Counts money, time and goods after each step: tells what kind of deal was made, and what can't be.
class Ledger {
public:
    explicit Ledger(GameSession& game);

    struct Entry {
        std::vector<std::string> deals, faults;
    };
    /// What the player has done since the last look, all the time. While he only packs, there have to be as many goods
    /// as before; where he deals, too, but for what is bought or sold. Elsewhere talks, fights and screens make some.
    enum Doing : std::uint8_t { Anything, Packing, Dealing };
    Entry Look(Doing doing);
    /// The next look is the first one.
    void Forget() { _isOther = true; }

private:
    struct Count {
        int gold = 0, blessed = 0, worn = 0;
        std::int64_t time = 0, rest = 0;
        std::map<int, int> units, carried; // by kind, of everything in the world and in the packs
    };
    Count Now(std::vector<std::string>& faults) const;
    static std::string DealOf(const Count& last, const Count& now, const std::map<int, int>& packs);

    GameSession& _game;
    Count _last;
    bool _isOther = true; // another game
    Connection _loaded;
};

} // namespace Quillmere::Roam
