#pragma once

#include <string>
#include <vector>

namespace Quillmere {

/// The log of a fight. Without the enhanced display, which shows it, it stays empty.
class FightLog {
public:
    int Round = 0;

    /// Ignores a blank line.
    void Add(std::string line);
    std::size_t Count() const { return _lines.size(); }
    /// The last lines among the first `shown`: the player hasn't seen the events of the others yet.
    std::vector<std::string> Last(std::size_t most, std::size_t shown) const;
    void Clear() { *this = {}; }

private:
    std::vector<std::string> _lines;
};

} // namespace Quillmere
