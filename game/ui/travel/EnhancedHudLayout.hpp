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
    /// The elements of a screen that this look uses.
    struct Elements {
        std::vector<std::string_view> Buttons; // names, from top to bottom
        bool HasSpells = false;
    };
    static const Elements Travel, Map;

    /// `world` is the element that shows the land. Returns null, and changes nothing, when an element is missing.
    static std::unique_ptr<EnhancedHudLayout> TryShow(const Needs& needs, const Elements& elements,
                                                      const Ui::ElementPtr& documentRoot, const Ui::ElementPtr& world);
    EnhancedHudLayout(const Needs& needs, const Elements& elements, const Ui::ElementPtr& documentRoot,
                      const Ui::ElementPtr& world);
    EnhancedHudLayout(const EnhancedHudLayout&) = delete;
    ~EnhancedHudLayout();

    /// Call it once a frame. Hides the old arrows when `hasPads` is true: the player can walk without them.
    void Refresh(bool isShown, bool hasPads);

private:
    void MoveAll(const Elements& elements, const Ui::ElementPtr& world);
    void MoveButton(const Ui::ElementPtr& button, const Ui::ElementPtr& buttons);
    void ShowStatus();

    const Needs _needs;
    const Ui::ElementPtr _root, _hud;
    const std::shared_ptr<Ui::Label> _status;
    const std::shared_ptr<PartyTownName> _town;
    MovedElements _moved;
    std::vector<Ui::ElementPtr> _buttons;
    Ui::ElementPtr _arrows;
    Ui::ElementPtr _spellBar, _spellRunes; // null on the map
    Connection _window, _rings;
};

} // namespace Quillmere
