#pragma once

#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// On which whole scenes play. It has nothing on it, for plays bring their own picture.
class CutsceneScreen final : public IScreen {
public:
    Task<> ShowAsync(bool) override { return {}; }
    Task<> HideAsync(bool) override { return {}; }
};

} // namespace Quillmere
