/*
 * Loads pictures by name on first request and answers later requests from a map.
 */
#include "game/ui/framework/stone/EnhancedArt.hpp"

#include "engine/assets/Assets.hpp"

namespace Quillmere {

TexturePtr EnhancedArt::Find(const std::string& name)
{
    // Tests for the key, not the pointer: a null entry counts as known and isn't loaded again.
    const auto known = _loaded.find(name);
    if (known != _loaded.end())
        return known->second;
    const auto art = _files->Load<Texture>("Enhanced/Stone/" + name);
    if (!art.Result())
        _logger.LogWarning("Enhanced art '{Name}' could not be loaded here, drawn as nothing: {Reason}", name,
                           art.Error() ? Describe(art.Error()) : "it is missing");
    return _loaded[name] = art.Result();
}

} // namespace Quillmere
