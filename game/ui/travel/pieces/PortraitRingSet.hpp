#pragma once

#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/travel/pieces/PortraitRingView.hpp"

namespace Quillmere {

/// Rings round the heads of the party, while the player wants rings. Always up to date.
class PortraitRingSet {
public:
    /// The heads are by place in the party; null for a missing one.
    PortraitRingSet(std::shared_ptr<GameSession> session, std::vector<Ui::ElementPtr> heads);
    PortraitRingSet(const PortraitRingSet&) = delete;

private:
    void Refresh();

    const std::shared_ptr<GameSession> _session;
    const std::vector<Ui::ElementPtr> _heads;
    std::vector<std::unique_ptr<PortraitRingView>> _rings; // none while they are switched off
    Connection _frame;
};

} // namespace Quillmere
