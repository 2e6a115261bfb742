#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameKeys.hpp"

namespace Quillmere {

/// Flies a camera through a zone: by the keys for walking, and looks about while the other mouse button is held.
class WorldExplorer {
public:
    explicit WorldExplorer(const Camera& start);

    /// Once a frame, which took these seconds.
    void Fly(WorldCamera& camera, const PointerState& pointer, const GameKeys& keys, float seconds);

private:
    /// Gives shaders that scatter something another offset.
    void Jitter();

    float _yaw, _pitch; // degrees
    float _yawOfJitter, _flownSinceJitter = 0;
    float _speed = 50; // scene units a second; four times as much when running
};

} // namespace Quillmere
