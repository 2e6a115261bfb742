#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

class GameSession;
class ZoneScene;

/// Opens and shuts a zone's doors after a dialogue has changed their flags.
class StoryDoors final : public Component {
public:
    void Watch(std::shared_ptr<GameSession> session, const std::shared_ptr<ZoneScene>& zone)
    {
        _session = std::move(session);
        _zone = zone;
    }

    void Update() override;

private:
    std::shared_ptr<GameSession> _session;
    std::weak_ptr<ZoneScene> _zone;
    bool _partyWasFree = true;
};

} // namespace Quillmere
