#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"
#include "game/combat/view/CombatPanelContent.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class ArchiveImage;
class GameFontText;
class IResourceProviderService;

/// The parchment that tells what a fight's stones and clicks would do, and beside it the acting fighter's face.
class ParchmentPanel final : public OwnsFlows {
public:
    ParchmentPanel(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<GameFontText> letters)
        : _resources(std::move(resources)), _letters(std::move(letters))
    {
    }

    /// On a stage of 1600 by 1200. Without the parchment nothing is ever written.
    Task<> BuildAsync(Ui::ElementPtr stage);
    /// Null clears the parchment. The texts can also stand there without it.
    void Show(std::shared_ptr<const CombatPanelContent> content, bool hasParchment = true);
    void ShowPortrait(int head); // below 0: none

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
