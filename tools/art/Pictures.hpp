#pragma once

#include "tools/art/Plate.hpp"

/// The pictures of stone, leather, brass and light, by the names under which the game asks for them.
namespace Quillmere::Tools::Art {

struct Picture {
    std::string name;
    Image image;
};

std::vector<Picture> Stones();    // textures that can be tiled, and pieces cut from them
std::vector<Picture> Treasures(); // gems, the bookmark and the like
std::vector<Picture> Table();     // the table around the open book
std::vector<Picture> Skies();     // clouds and moons

} // namespace Quillmere::Tools::Art
