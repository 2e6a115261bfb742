#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

/// Fades from a town to a screen over it, and back. The screen comes fast, the town as slowly as at first.
class RaisedScreenFade final : public IScreenFade {
public:
    explicit RaisedScreenFade(std::shared_ptr<IScreenFade> cover) : _cover(std::move(cover)) {}

    Task<DarknessPtr> FadeOutAsync(Seconds, Seconds) override;

private:
    const std::shared_ptr<IScreenFade> _cover;
    bool _hasShown = false;
};

} // namespace Quillmere
