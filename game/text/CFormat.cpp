/*
 * Fills old printf-style texts by cutting the format from the front, piece by piece. ReadCode
 * measures a code, and Apply writes its value with the invariant culture. Since values go straight
 * into the result, a "%" within them isn't read as a code.
 */
#include "game/text/CFormat.hpp"

#include "game/text/Culture.hpp"

#include <charconv>
#include <limits>

namespace Quillmere::CFormat {

namespace {

struct Code {
    std::size_t Length = 0;   // including the "%"
    std::size_t Argument = 0; // counted from 1; 0 means the next one
};

/// Reads the code with which a text begins. Length is 0 when there is none.
Code ReadCode(std::string_view text)
{
    Code code;
    std::size_t at = 1;
    const std::size_t digits = std::min(text.find_first_not_of("0123456789", at), text.size());
    if (digits > at && text.substr(digits).starts_with('$')) {
        int place = 0;
        const bool fits = std::from_chars(text.data() + at, text.data() + digits, place).ec == std::errc();
        // A number too large for an int becomes the largest size_t, which lies beyond any list, so
        // Apply drops the code.
        code.Argument = fits ? static_cast<std::size_t>(place) : std::numeric_limits<std::size_t>::max();
        at = digits + 1;
    }
    // "%2$ld" has its "d" at 4, hence Length 5. In "%5d" no "$" follows the digit, so the search
    // stops at "5" and Length stays 0.
    at = std::min(text.find_first_not_of("lFh", at), text.size());
    if (at < text.size() && std::string_view("cdsu").find(text[at]) != std::string_view::npos)
        code.Length = at + 1;
    return code;
}

} // namespace

std::string Apply(std::string_view format, const std::vector<TextValue>& args)
{
    std::string filled;
    std::size_t next = 0;
    while (!format.empty()) {
        const std::size_t plain = std::min(format.find('%'), format.size());
        filled += format.substr(0, plain);
        format.remove_prefix(plain);
        if (format.empty())
            break;
        if (format.starts_with("%%")) {
            filled += '%';
            format.remove_prefix(2);
        } else if (const Code code = ReadCode(format); code.Length > 0) {
            // Numbered codes leave `next` alone: in "%2$s %s", the second code takes the first
            // value.
            const std::size_t argument = code.Argument > 0 ? code.Argument - 1 : next++;
            if (argument < args.size())
                filled += Culture::Invariant().Write(args[argument]);
            format.remove_prefix(code.Length);
        } else {
            filled += '%';
            format.remove_prefix(1);
        }
    }
    return filled;
}

} // namespace Quillmere::CFormat
