#pragma once

#include "engine/ui/Element.hpp"
#include "game/combat/view/CombatPanelContent.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class ArchiveImage;
class GameFontText;
class IResourceProviderService;

/// The old game's parchment, which tells what a button or a click would do, and beside it the acting fighter's face.
class ParchmentPanel {
public:
    ParchmentPanel(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<GameFontText> letters)
        : _resources(std::move(resources)), _letters(std::move(letters))
    {
    }

    /// `stage` is 1600 x 1200. If the parchment's picture can't be loaded, the panel never shows anything. Without
    /// `clickFace`, clicks reach what lies beneath the face.
    void Build(const Ui::ElementPtr& stage, std::function<void()> clickFace = {});
    /// Null clears the texts. Without `hasParchment` they stand on the bare screen.
    void Show(std::shared_ptr<const CombatPanelContent> content, bool hasParchment = true);
    void ShowPortrait(int head); // below 0 hides the face

private:
    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<GameFontText> _letters;
    const Logger _logger{"ParchmentPanel"};
    Ui::ElementPtr _panel, _parchment;
    std::shared_ptr<ArchiveImage> _portrait;
    CombatPanelContent _shown;
    std::vector<Ui::ElementPtr> _drawn;
};

} // namespace Quillmere
