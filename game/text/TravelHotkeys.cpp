/*
 * Looks up the upper-case form of a character in a fixed list and answers NoAction for the rest.
 */
#include "game/text/TravelHotkeys.hpp"

#include "engine/base/Text.hpp"
#include "game/text/KeyScancode.hpp"

namespace Quillmere {

int TravelHotkeys::ActionFor(char32_t letter)
{
    static constexpr std::u32string_view keys = U"123BCEFMOR";
    return keys.find(Upper(letter)) != keys.npos ? KeyScancode::Of(letter) : NoAction;
}

} // namespace Quillmere
