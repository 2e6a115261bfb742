#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;

/// The old compass: a long card that moves behind a window as the party turns.
class CompassView {
public:
    CompassView(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources)
        : _session(std::move(session)), _resources(std::move(resources))
    {
    }
    CompassView(const CompassView&) = delete;
    ~CompassView();

    /// `place` is in pixels of 1600 x 1200.
    void Build(Ui::Element& stage, Rect place);

private:
    void Refresh();

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IResourceProviderService> _resources;
    Ui::ElementPtr _window;
    Ui::ElementPtr _cards[2]; // side by side, so that the compass can go round
    std::optional<int> _heading;
    float _width = 0;
};

} // namespace Quillmere
