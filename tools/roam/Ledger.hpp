#pragma once

#include "engine/base/Signal.hpp"

#include <map>
#include <string>
#include <vector>

namespace Quillmere {
class GameSession;
}

namespace Quillmere::Roam {

/// Counts money, time and goods after each step of a random player. Tells deals, and reports impossible changes.
class Ledger {
public:
    explicit Ledger(GameSession& game);

    struct Entry {
        std::vector<std::string> deals, faults;
    };
    /// What the player has done all the time since the last look. While he packs, no goods may appear. While he deals,
    /// one deal may change only one kind of goods. Elsewhere anything goes, for talks, fights and screens make goods.
    enum Doing : std::uint8_t { Anything, Packing, Dealing };
    Entry Look(Doing doing);
    /// The next look compares with nothing.
    void Forget() { _isOther = true; }

private:
    struct Count {
        int gold = 0, blessed = 0, worn = 0;
        std::int64_t time = 0, rest = 0;
        std::map<int, int> units, carried; // by kind: all in the world, and those in the packs
    };
    Count Now(std::vector<std::string>& faults) const;
    static std::string DealOf(const Count& last, const Count& now, const std::map<int, int>& packs);

    GameSession& _game;
    Count _last;
    bool _isOther = true; // true until the first look at a game
    Connection _loaded;
};

} // namespace Quillmere::Roam
