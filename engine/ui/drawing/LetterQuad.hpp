#pragma once

#include "engine/base/Geometry.hpp"

#include <memory>

namespace Quillmere {
class Texture;
}

namespace Quillmere::Ui {

/// A letter for the world: where it stands and what it shows.
struct LetterQuad {
    std::shared_ptr<Texture> texture;
    Rect place; // from the start of the text's baseline, y up, in the units of the font size
    Rect part;  // of the texture, from the bottom left
};

} // namespace Quillmere::Ui
