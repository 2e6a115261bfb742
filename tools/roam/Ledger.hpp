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
    /// What has happened since the last look. Only while nobody but the player moves goods do they have to stay as
    /// many: no talk, no fight, no screen that makes some.
    Entry Look(bool isOnlyPacking);
    /// The next look is the first one.
    void Forget() { _isOther = true; }

private:
    struct Count {
        int gold = 0, blessed = 0, wear = 0, carried = 0; // wear: what is missing from new
        std::int64_t time = 0, rest = 0;
        std::map<int, int> units; // of everything in the world, by kind
    };
    Count Now(std::vector<std::string>& faults) const;

    GameSession& _game;
    Count _last;
    bool _isOther = true; // another game
    Connection _loaded;
};

} // namespace Quillmere::Roam
