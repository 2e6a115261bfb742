#pragma once

#include "engine/graphics/WorldCamera.hpp"

/// Soft shadows under pictures and small things, on a layer of their own.
namespace Quillmere::ShadowBlobs {

void AttachToSprite(SceneObject& sprite);
/// Large models get no shadow.
void AttachToModel(SceneObject& model, const Box& bounds);

void Show(WorldCamera& camera, bool areSeen);

} // namespace Quillmere::ShadowBlobs
