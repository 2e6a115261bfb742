/*
 * Writes a colour as hex digits: {255, 0, 16, 128} becomes "#FF001080".
 */
#include "game/records/Color.hpp"

namespace Quillmere {

std::string Color::ToText() const
{
    std::string text = fmt::format("#{:02X}{:02X}{:02X}", R, G, B);
    if (A != 255)
        text += fmt::format("{:02X}", A);
    return text;
}

} // namespace Quillmere
