#pragma once

#include <string>
#include <vector>

namespace Quillmere {

/// What has happened in a fight, line by line. Only the enhanced display shows the log; without that display it stays
/// empty.
class FightLog {
public:
    int Round = 0;

    /// Drops a line of blanks.
    void Add(std::string line);
    std::size_t Count() const { return _lines.size(); }
    /// The last lines of the first `shown`: the player gets to see them one by one.
    std::vector<std::string> Last(std::size_t most, std::size_t shown) const;
    void Clear() { *this = {}; }

private:
    std::vector<std::string> _lines;
};

} // namespace Quillmere
