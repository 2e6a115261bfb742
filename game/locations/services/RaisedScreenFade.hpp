#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

/// Fades between a town and a screen over it: quickly to the screen, at the town's own pace back.
class RaisedScreenFade final : public IScreenFade {
public:
    explicit RaisedScreenFade(std::shared_ptr<IScreenFade> cover) : _cover(std::move(cover)) {}

    Task<DarknessPtr> FadeOutAsync(Seconds, Seconds) override;

private:
    const std::shared_ptr<IScreenFade> _cover;
    bool _hasShown = false;
};

} // namespace Quillmere
