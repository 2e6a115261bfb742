#pragma once

#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuRows.hpp"
#include "game/ui/menus/MenuSheet.hpp"

namespace Quillmere {

class IScreenNavigator;
class Services;

namespace Ui {
class ScrollView;
}

/// A screen of our own look: a sheet of paper with texts, lists and buttons, for mouse, keys, pad and fingers. Whoever
/// derives from it says what stands there.
class SheetScreen : public ScreenBase {
public:
    struct Tools {
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<EnhancedArt> Art;
        MenuRows::Tools Rows;

        static Tools Of(Services& services);
    };
    void Construct(Tools tools);

    void OnDestroy() override { _rows->Clear(); }

protected:
    Task<> ShowUntilClosedAsync();

    /// On the empty paper, each time it shows or is written anew.
    virtual void Write(Ui::Element& paper) = 0;
    /// The key that leads back.
    virtual void Leave() { Close(); }

    // Of our own words, by their keys
    void AddTitle(Ui::Element& paper, std::string_view key) const;
    std::shared_ptr<Ui::Button> AddButton(Ui::Element& into, std::string name, std::string_view key, Handler<> click);
    /// Texts that keys scroll; there may be very many.
    Ui::Element& AddList(Ui::Element& paper, std::string name);
    void AddLine(Ui::Element& list, std::string text) const;

    void WriteAnew();
    void Close();
    MenuRows& Rows() const { return *_rows; }

    Task<> BuildWhileHiddenAsync() override;
    void OnAfterShow() override;
    void OnBeforeHide() override;

private:
    /// False when there is no more to see there.
    bool Scroll(NavDirection direction) const;

    std::optional<Tools> _tools;
    std::shared_ptr<MenuRows> _rows;
    std::unique_ptr<MenuSheet> _sheet;
    std::shared_ptr<Ui::ScrollView> _list;
};

} // namespace Quillmere
