#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

/// Covers the changes of a screen that is raised over a town: it opens fast, and the town comes back as it came first.
class RaisedScreenFade final : public IScreenFade {
public:
    explicit RaisedScreenFade(std::shared_ptr<IScreenFade> cover) : _cover(std::move(cover)) {}

    Task<DarknessPtr> FadeOutAsync(Seconds, Seconds) override;

private:
    const std::shared_ptr<IScreenFade> _cover;
    bool _hasShown = false;
};

} // namespace Quillmere
