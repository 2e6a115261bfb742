#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/MovedElements.hpp"
#include "game/ui/travel/map/PartyTownName.hpp"

namespace Quillmere {

class IDialogManager;
class TravelPieces;
class WorldViewport;

namespace Ui {
class Label;
}

/// The enhanced look of the travel screen and the map: the world fills the window, as long as this object lives.
class EnhancedHudLayout {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<TravelPieces> Pieces;
        std::shared_ptr<IDialogManager> Dialogs;
    };
    /// The names of a screen's buttons, from top to bottom.
    using Buttons = std::vector<std::string_view>;
    static const Buttons Travel, Map;

    /// `world` is the element that shows the land. Returns null, and changes nothing, when a button is missing.
    static std::unique_ptr<EnhancedHudLayout> TryShow(const Needs& needs, const Buttons& buttons,
                                                      const Ui::ElementPtr& documentRoot, const Ui::ElementPtr& world);
    EnhancedHudLayout(const Needs& needs, const Buttons& buttons, const Ui::ElementPtr& documentRoot,
                      const Ui::ElementPtr& world);
    EnhancedHudLayout(const EnhancedHudLayout&) = delete;
    ~EnhancedHudLayout();

    /// Call it once a frame.
    void Refresh(bool isShown);

private:
    void MoveAll(const Buttons& buttons, const Ui::ElementPtr& world);
    void MoveButton(const Ui::ElementPtr& button, const Ui::ElementPtr& column);
    void ShowStatus();

    const Needs _needs;
    const Ui::ElementPtr _root, _hud;
    const std::shared_ptr<Ui::Label> _status;
    PartyTownName _town;
    MovedElements _moved;
    std::vector<Ui::ElementPtr> _buttons;
    Ui::ElementPtr _spellBar, _spellRunes; // null on the map, and without their picture
    Connection _window, _rings;
};

} // namespace Quillmere
