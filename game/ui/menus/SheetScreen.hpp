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

/// A screen of our own look: a sheet of paper with texts, lists and buttons, for mouse, keys, pad and fingers. Derived
/// classes say what stands there.
class SheetScreen : public ScreenBase {
public:
    /// AddPlainScreen calls this.
    void TakeTools(Services& services);

    void OnDestroy() override;

protected:
    /// Throws when the screen shows already, for only one caller gets its answer.
    Task<> ShowUntilClosedAsync();

    /// Fills the empty paper, each time the screen shows or is written anew. When this throws, the screen closes.
    virtual void Write(Ui::Element& paper) = 0;
    /// Runs at the key that leads back.
    virtual void Leave() { Close(); }

    /// Our own words by their key, or a text as it stands, such as a name.
    struct Words {
        Words(std::string_view key);
        Words(std::string text) : Text(std::move(text)) {}

        std::string Text;
    };
    void AddTitle(Ui::Element& paper, Words words) const;
    std::shared_ptr<Ui::Button> AddButton(Ui::Element& into, std::string name, Words words, Handler<> click);
    /// Adds a list that keys scroll; there may be very many texts on it.
    Ui::Element& AddList(Ui::Element& paper, std::string name);
    void AddLine(Ui::Element& list, Words words) const;

    /// Does nothing while the screen is hidden: the paper is filled anyway when it shows.
    void WriteAnew();
    void Close();
    MenuRows& Rows() const { return *_rows; }

    Task<> BuildWhileHiddenAsync() override;
    void OnAfterShow() override;
    void OnBeforeHide() override;

private:
    /// False when there is no more to see in that direction.
    bool Scroll(NavDirection direction) const;

    std::shared_ptr<ScreenNavigator> _navigator;
    std::shared_ptr<EnhancedArt> _art;
    std::shared_ptr<MenuRows> _rows;
    std::unique_ptr<MenuSheet> _sheet;
    bool _isWritten = false; // the paper is filled, and can be used
    std::shared_ptr<Ui::ScrollView> _list;
    Task<> _shown; // ends with the showing
};

} // namespace Quillmere
