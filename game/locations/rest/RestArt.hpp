#pragma once

#include "engine/graphics/Texture.hpp"

#include <map>

namespace Quillmere {

class IResourceProviderService;
struct EncampData;
struct PaletteResource;

/// What camps and inns are drawn with. Missing files are null, and the log names them.
struct RestArt {
    std::shared_ptr<const PaletteResource> Pens;
    std::shared_ptr<const Sprite> Picture;               // fills the old screen
    std::shared_ptr<const EncampData> Dial;              // the sundial, with a stone for each hour
    std::map<int, std::shared_ptr<const Sprite>> Stones; // a stone's pictures, by EncampDial's icon numbers

    static RestArt Load(IResourceProviderService& files, const std::string& palette, std::string_view screen);
};

} // namespace Quillmere
