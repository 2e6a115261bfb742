/*
 * Builds scene objects from glTF files in the scene given at construction, whose ownership it
 * shares, and logs under its own name.
 */
#pragma once

#include "game/log/Logger.hpp"
#include "game/world/model/scene/IModelVisualConverter.hpp"

namespace Quillmere {

class Scene;

class GltfModelConverter final : public IModelVisualConverter {
public:
    explicit GltfModelConverter(std::shared_ptr<Scene> scene) : _scene(std::move(scene)) {}

    Handle<SceneObject> BuildVisual(const Path& file) override;

private:
    const std::shared_ptr<Scene> _scene;
    const Logger _logger{"GltfModelConverter"};
};

} // namespace Quillmere
