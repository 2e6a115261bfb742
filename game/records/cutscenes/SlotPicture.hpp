/*
 * Keeps two strings together as one value; both start empty.
 */
#pragma once

namespace Quillmere {

struct SlotPicture {
    std::string Image, Palette;
};

} // namespace Quillmere
