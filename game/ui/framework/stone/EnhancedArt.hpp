#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/log/Logger.hpp"

#include <map>

namespace Quillmere {

class Assets;

/// Pictures of stone, parchment and brass, by their names in data/art/Enhanced/Stone, such as "slab".
class EnhancedArt {
public:
    explicit EnhancedArt(std::shared_ptr<Assets> files) : _files(std::move(files)) {}

    /// Null when the picture can't be loaded, which the log says once.
    TexturePtr Find(const std::string& name);

private:
    const std::shared_ptr<Assets> _files;
    std::map<std::string, TexturePtr> _loaded; // null for pictures that failed
    const Logger _logger = Logger::For<EnhancedArt>();
};

} // namespace Quillmere
