#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/ui/framework/NavWidget.hpp"

namespace Quillmere {

class GameFontText;
class ICursorManager;
class InputLayerStack;
class NavigableLayer;
class Services;
enum class NavDirection;

/// The buttons of a screen that has no old template. Keys can choose them, and a list scrolls to the chosen one. Each
/// click updates all captions, and whether each button can be used.
class MenuRows final : public std::enable_shared_from_this<MenuRows> {
public:
    struct Tools {
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<InputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;

        static Tools Of(Services& services);
    };
    explicit MenuRows(Tools tools) : _tools(std::move(tools)) {}
    bool FitsCaptions = true; // all captions shrink together until each fits; false: the screen sizes them
    bool MustBeSeen = false;  // ignores presses before the player can have seen the buttons
    ~MenuRows();

    struct Row {
        std::string Name; // the name of the button's element
        std::string Class;
        std::function<std::string()> Caption;
        Handler<> Click;
        std::function<bool()> IsEnabled = {}; // empty: always
    };
    /// The button's caption is a label named "caption".
    std::shared_ptr<Ui::Button> Add(Ui::Element& into, Row row);
    /// Lets keys choose an element that is no row, such as a slider.
    void AddPlace(const Ui::ElementPtr& element, Handler<> use);
    /// Adds a text that ignores the pointer.
    std::shared_ptr<Ui::Label> AddText(Ui::Element& into, std::string_view cls, std::string text) const;
    void OnRefresh(Handler<> run) { _others.push_back(std::move(run)); }
    void Refresh();
    /// Call this before the screen is built anew.
    void Clear();

    /// Lets keys choose the present rows until `ReleaseKeys`. `scroll` gets directions first, and says if it used them.
    void TakeKeys(std::string layer, Handler<> cancel, std::function<bool(NavDirection)> scroll = {});
    void ReleaseKeys();
    /// Call this when rows have changed, so that keys reach the new ones.
    void RenewKeys();
    /// Gives the focus to the row of that name, if it can be used.
    void Choose(std::string_view name) const;

    const Tools& With() const { return _tools; }

private:
    struct Entry {
        Row What;
        std::shared_ptr<Ui::Button> Button;
        std::shared_ptr<Ui::Label> Caption;
        bool IsPressed = false;
    };
    void Click(const Entry& entry);
    std::vector<NavWidget> Widgets();

    const Tools _tools;
    std::vector<std::shared_ptr<Entry>> _rows;
    std::vector<std::pair<Ui::ElementPtr, Handler<>>> _places;
    std::vector<Handler<>> _others;
    std::shared_ptr<NavigableLayer> _layer;
    Connection _pushed;
};

} // namespace Quillmere
