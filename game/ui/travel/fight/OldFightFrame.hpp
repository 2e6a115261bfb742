#pragma once

#include "game/combat/controls/ParchmentPanel.hpp"
#include "game/records/fights/BoardCell.hpp"

namespace Quillmere {

class IFightInView;
class InputLayerStack;
class WorldInteractionController;

/// Covers the travel screen's buttons during a fight in the old look, and tells on a parchment what a click would do.
/// The face beside it opens the pack, as faces do on the road, or drops what waits for its target.
class OldFightFrame {
public:
    struct Needs {
        std::shared_ptr<IFightInView> Fight;
        std::shared_ptr<WorldInteractionController> Pointer;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<InputLayerStack> Keys;
    };
    /// `split` is the height at which the world ends and the frame begins, in pixels of 1600 x 1200.
    OldFightFrame(Needs needs, Ui::ElementPtr stage, float split);
    OldFightFrame(const OldFightFrame&) = delete;

    /// Call it once a frame. `isAway` hides frame and parchment, for a fight in the enhanced look. The parchment
    /// describes the cell at `cursor`, or else the one under the pointer.
    void Refresh(bool isAway, std::optional<BoardCell> cursor);

private:
    const Needs _needs;
    const Ui::ElementPtr _stage, _frame;
    ParchmentPanel _panel;
    bool _isShown = false;
};

} // namespace Quillmere
