/*
 * Finds the text shown for a key: the name that the devices give for it or, failing that, one made
 * from its path.
 */
#include "game/ui/framework/input/KeyName.hpp"

#include "engine/input/Devices.hpp"

namespace Quillmere {

/// "<Gamepad>/dpad/upLeft" gives "Dpad Up Left".
static std::string Readable(std::string_view path)
{
    // A path without a slash is dropped whole, since the missing place is cut to its length.
    if (path.starts_with('<'))
        path.remove_prefix(std::min(path.size(), path.find('/')));
    std::string words;
    bool begins = true;
    for (const char sign : path) {
        // The character functions need an unsigned value.
        const auto letter = static_cast<unsigned char>(sign);
        if (std::string_view("/#()").find(sign) != std::string_view::npos) {
            // Several separators in a row still give a single space.
            begins = true;
            continue;
        }
        if (!words.empty() && (begins || std::isupper(letter)))
            words += ' ';
        words += begins ? static_cast<char>(std::toupper(letter)) : sign;
        begins = false;
    }
    return words;
}

std::string KeyName(const Devices& devices, std::string_view path)
{
    if (const auto control = devices.Find(path)) {
        // A control with an empty name falls back to the path too.
        if (std::string name = devices.DisplayName(*control); !name.empty())
            return name;
    }
    return Readable(path);
}

} // namespace Quillmere
