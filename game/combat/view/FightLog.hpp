#pragma once

#include <string>
#include <vector>

namespace Quillmere {

/// What has happened in a fight, line by line. Only the enhanced display shows it: without that nothing is kept.
class FightLog {
public:
    int Round = 0;

    /// A line of blanks says nothing and is dropped.
    void Add(std::string line);
    std::size_t Count() const { return _lines.size(); }
    /// The last of the first `shown`: the player sees them one by one.
    std::vector<std::string> Last(std::size_t most, std::size_t shown) const;
    void Clear() { *this = {}; }

private:
    std::vector<std::string> _lines;
};

} // namespace Quillmere
