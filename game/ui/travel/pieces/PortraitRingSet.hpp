#pragma once

#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/travel/pieces/PortraitRingView.hpp"

namespace Quillmere {

/// Rings round the heads of the party, for as long as the player wants them. They keep themselves up to date.
class PortraitRingSet {
public:
    /// By place in the party. Where there is no head, there is no ring.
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
