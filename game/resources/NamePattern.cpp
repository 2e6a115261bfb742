/*
 * Matches a whole name against a pattern by recursion, one character at a time and with regard to
 * case.
 */
#include "game/resources/NamePattern.hpp"

namespace Quillmere {

bool FitsPattern(std::string_view name, std::string_view pattern)
{
    if (pattern.empty())
        return name.empty();
    // The star either ends here or takes one character and stays.
    if (pattern.front() == '*')
        return FitsPattern(name, pattern.substr(1)) || (!name.empty() && FitsPattern(name.substr(1), pattern));
    if (name.empty())
        return false;
    const bool fits =
        pattern.front() == '#' ? name.front() >= '0' && name.front() <= '9' : name.front() == pattern.front();
    return fits && FitsPattern(name.substr(1), pattern.substr(1));
}

} // namespace Quillmere
