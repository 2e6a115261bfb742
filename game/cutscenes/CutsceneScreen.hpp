#pragma once

#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// An empty screen for the stack while a cut-scene plays. CutSceneView shows the picture.
class CutsceneScreen final : public IScreen {
public:
    Task<> ShowAsync(bool) override { return {}; }
    Task<> HideAsync(bool) override { return {}; }
};

} // namespace Quillmere
