#pragma once

#include <string>
#include <vector>

namespace Quillmere {

/// The log of a fight, for the enhanced display. Stays empty in the old look.
class FightLog {
public:
    int Round = 0;

    /// Ignores a blank line.
    void Add(std::string line);
    std::size_t Count() const { return _lines.size(); }
    /// The last `most` of the first `shown` lines. Later lines tell of events that the player hasn't seen yet.
    std::vector<std::string> Last(std::size_t most, std::size_t shown) const;
    void Clear() { *this = {}; }

private:
    std::vector<std::string> _lines;
};

} // namespace Quillmere
