/*
 * Turns a float into the double that has the same shortest decimal digits, by way of text.
 */
#include "game/text/TextValue.hpp"

#include <charconv>

namespace Quillmere {

TextValue::TextValue(float number)
{
    const std::string shortest = fmt::to_string(number);
    std::from_chars(shortest.data(), shortest.data() + shortest.size(), emplace<double>());
}

} // namespace Quillmere
