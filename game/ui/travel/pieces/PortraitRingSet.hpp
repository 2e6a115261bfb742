#pragma once

#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/travel/pieces/PortraitRingView.hpp"

namespace Quillmere {

/// Shows health, stamina and conditions as rings around the party's portraits, unless the player has switched them off.
class PortraitRingSet {
public:
    /// `heads` are the portraits, by place in the party. A missing one is null.
    PortraitRingSet(std::shared_ptr<GameSession> session, std::vector<Ui::ElementPtr> heads);
    PortraitRingSet(const PortraitRingSet&) = delete;

private:
    void Refresh();

    const std::shared_ptr<GameSession> _session;
    const std::vector<Ui::ElementPtr> _heads;
    std::vector<std::unique_ptr<PortraitRingView>> _rings; // empty while they are switched off
    Connection _frame;
};

} // namespace Quillmere
