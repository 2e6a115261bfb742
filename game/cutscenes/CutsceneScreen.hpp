#pragma once

#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// Stands on the stack while whole scenes play. They bring their own picture, so nothing is on this screen.
class CutsceneScreen final : public IScreen {
public:
    Task<> ShowAsync(bool) override { return {}; }
    Task<> HideAsync(bool) override { return {}; }
};

} // namespace Quillmere
