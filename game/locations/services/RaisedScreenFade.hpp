#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

/// The fade of a screen over a town: the screen comes fast, and the town comes back as it came first.
class RaisedScreenFade final : public IScreenFade {
public:
    explicit RaisedScreenFade(std::shared_ptr<IScreenFade> cover) : _cover(std::move(cover)) {}

    Task<DarknessPtr> FadeOutAsync(Seconds, Seconds) override;

private:
    const std::shared_ptr<IScreenFade> _cover;
    bool _hasShown = false;
};

} // namespace Quillmere
