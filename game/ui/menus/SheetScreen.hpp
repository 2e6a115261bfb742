#pragma once

#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuRows.hpp"
#include "game/ui/menus/MenuSheet.hpp"

namespace Quillmere {

class ScreenNavigator;
class Services;

namespace Ui {
class ScrollView;
}

/// The base of screens that the old game doesn't have: a sheet of parchment with texts, lists and buttons.
class SheetScreen : public ScreenBase {
public:
    /// AddPlainScreen calls this.
    void TakeTools(Services& services);

    void OnDestroy() override;

protected:
    /// Throws when the screen shows already.
    Task<> ShowUntilClosedAsync();

    /// Fills the empty paper, each time the screen shows and at WriteAnew. If it throws, the screen closes.
    virtual void Write(Ui::Element& paper) = 0;
    /// Called when the player presses Escape.
    virtual void Leave() { Close(); }

    /// A text. A `string_view` is its key in UiTemplates, a `string` the text itself, such as a name.
    struct Words {
        Words(std::string_view key);
        Words(std::string text) : Text(std::move(text)) {}

        std::string Text;
    };
    void AddTitle(Ui::Element& paper, Words words) const;
    std::shared_ptr<Ui::Button> AddButton(Ui::Element& into, std::string name, Words words, Handler<> click);
    /// Adds a list that scrolls.
    Ui::Element& AddList(Ui::Element& paper, std::string name);
    void AddLine(Ui::Element& list, Words words) const;

    /// Does nothing while the screen is hidden.
    void WriteAnew();
    void Close();
    MenuRows& Rows() const { return *_rows; }

    void BuildWhileHidden() override;
    void OnAfterShow() override;
    void OnBeforeHide() override;

private:
    bool Scroll(NavDirection direction) const;

    std::shared_ptr<ScreenNavigator> _navigator;
    std::shared_ptr<EnhancedArt> _art;
    std::shared_ptr<MenuRows> _rows;
    std::unique_ptr<MenuSheet> _sheet;
    bool _isWritten = false; // false while the screen is hidden, and when Write has failed
    std::shared_ptr<Ui::ScrollView> _list;
    Task<> _shown; // ends when the screen has closed
};

} // namespace Quillmere
