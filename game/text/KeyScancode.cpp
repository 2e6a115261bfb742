/*
 * Turns a character into its key's scan code by its place in a keyboard row.
 */
#include "game/text/KeyScancode.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

int KeyScancode::Of(char32_t key)
{
    // Codes count along each row of the keyboard.
    static constexpr struct {
        std::u32string_view keys;
        int first;
    } rows[] = {
        {U"1234567890", 2}, {U"qwertyuiop", 16}, {U"asdfghjkl", 30}, {U"zxcvbnm", 44}, {U" ", 57}, {U",.", 51},
    };
    for (const auto& row : rows) {
        // 'e' is at place 2 of the row from 16, so it gives 18.
        if (const std::size_t place = row.keys.find(Lower(key)); place != row.keys.npos)
            return row.first + static_cast<int>(place);
    }
    return -1;
}

} // namespace Quillmere
