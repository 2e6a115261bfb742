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

/// The buttons of a screen that has no old template. Captions, and whether a button can be used, are asked for anew
/// after every click. Keys and pad lead over the buttons in the order in which they were added; in a list the chosen
/// one is scrolled into view.
class MenuRows final : public std::enable_shared_from_this<MenuRows> {
public:
    struct Tools {
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<InputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;

        static Tools Of(Services& services);
    };
    explicit MenuRows(Tools tools) : _tools(std::move(tools)) {}
    bool FitsCaptions = true; // all captions get smaller together; false: the screen sees to that
    bool MustBeSeen = false;  // they answer a question
    ~MenuRows();

    struct Row {
        std::string Name; // of the element
        std::string Class;
        std::function<std::string()> Caption;
        Handler<> Click;
        std::function<bool()> IsEnabled = {}; // empty for always
    };
    /// The button's caption is a label named "caption".
    std::shared_ptr<Ui::Button> Add(Ui::Element& into, Row row);
    /// Lets keys reach something that is no row.
    void AddPlace(const Ui::ElementPtr& element, Handler<> use);
    /// A text that pointers don't see.
    std::shared_ptr<Ui::Label> AddText(Ui::Element& into, std::string_view cls, std::string text) const;
    /// `run` is called at each refresh.
    void OnRefresh(Handler<> run) { _others.push_back(std::move(run)); }
    void Refresh();
    /// Forgets all rows and places, before the screen is built anew.
    void Clear();

    /// Takes the keys until `ReleaseKeys`, for the rows that are there now. `scroll` is asked first, and gives true
    /// when a text has moved in that direction.
    void TakeKeys(std::string layer, Handler<> cancel, std::function<bool(NavDirection)> scroll = {});
    void ReleaseKeys();
    /// Call this after rows have changed, so that keys reach the new ones.
    void RenewKeys();
    /// Leads keys to the row of that name, if it can be used.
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
