#pragma once

#include "game/combat/controls/ParchmentPanel.hpp"
#include "game/records/fights/BoardCell.hpp"

namespace Quillmere {

class IFightInView;
class WorldInteractionController;

/// While a fight is seen in the zone, the old frame of fights lies over the travel screen's buttons, and a parchment
/// tells what a click would do.
class OldFightFrame {
public:
    struct Needs {
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<WorldInteractionController> Pointer;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<GameFontText> Letters;
    };
    /// The world is seen above the split.
    OldFightFrame(Needs needs, Ui::ElementPtr stage, float split);
    OldFightFrame(const OldFightFrame&) = delete;

    /// Once a frame. `isAway`: the enhanced display has the fight. The parchment tells of the cursor's cell, and
    /// without a cursor of what the pointer is on.
    void Refresh(bool isAway, std::optional<BoardCell> cursor);

private:
    const Needs _needs;
    const Ui::ElementPtr _stage, _frame;
    const std::shared_ptr<ParchmentPanel> _panel;
    bool _isShown = false;
};

} // namespace Quillmere
