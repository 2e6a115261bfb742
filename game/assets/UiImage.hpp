#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

/// An element that shows a picture of its own, as cut-scenes see it.
struct UiImage {
    Ui::ElementPtr Graphic;
    bool SupportsFading = false;

    /// What it shows at the moment; null for nothing.
    TexturePtr Texture() const { return Graphic ? Graphic->Resolved().backgroundImage.Find().texture : nullptr; }
};

} // namespace Quillmere
