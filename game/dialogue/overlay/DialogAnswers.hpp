#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"
#include "game/dialogue/IDialogPages.hpp"

namespace Quillmere {

class GameFontText;
class GameFonts;
class ICursorManager;
class IMenuSoundService;
class InputLayerStack;
class StonePlate;

/// What the player can answer: buttons below a text, or a grid of topics.
class DialogAnswers {
public:
    struct Needs {
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<StonePlate> Stone;
        std::shared_ptr<InputLayerStack> Keys;
        std::shared_ptr<ICursorManager> Cursor;
        std::shared_ptr<IMenuSoundService> Sounds;
    };
    DialogAnswers(Needs needs, std::vector<DialogChoice> choices);

    /// Shows the choices as topics in four columns, with the farewell in the last place.
    void LayGrid(Ui::Element& page);
    /// Shows the choices as buttons at the bottom of a panel. Their width is measured in the old game's font.
    void LayRow(Ui::Element& panel, const LayoutHint& area, GameFonts& fonts);
    void SetVisible(bool) const;
    /// Lets the player choose by mouse or keys. Letter keys pick a button, but no topic.
    Connection Listen(const Ui::ElementPtr& stage);

    std::optional<int> Picked() const { return *_picked; }

private:
    Ui::ElementPtr AddButton(const DialogChoice& choice);
    std::function<void()> Press(int value) const;

    Needs _needs;
    std::vector<DialogChoice> _choices;
    std::shared_ptr<std::optional<int>> _picked = std::make_shared<std::optional<int>>();
    Ui::ElementPtr _box;
    std::vector<Ui::ElementPtr> _buttons;
};

} // namespace Quillmere
