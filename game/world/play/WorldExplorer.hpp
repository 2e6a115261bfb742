#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameKeys.hpp"

namespace Quillmere {

/// Flies a camera through a zone with the keys for walking. While the secondary button is held, the mouse looks about.
class WorldExplorer {
public:
    explicit WorldExplorer(const Camera& start);

    void Fly(WorldCamera& camera, const PointerState& pointer, const GameKeys& keys, float seconds);

private:
    /// Sets a random number for shaders. None of them uses it.
    void Jitter();

    float _yaw, _pitch; // degrees
    float _yawOfJitter, _flownSinceJitter = 0;
    float _speed = 50; // scene units a second
};

} // namespace Quillmere
