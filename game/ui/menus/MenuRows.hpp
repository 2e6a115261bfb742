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

/// The buttons of a screen that has no old template. What each says, and whether it can be used, is asked anew after
/// every click. Keys and pad lead over them in the order in which they were added; in a list the chosen one is scrolled
/// into view.
class MenuRows final : public std::enable_shared_from_this<MenuRows> {
public:
    struct Tools {
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<InputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;

        static Tools Of(Services& services);
    };
    explicit MenuRows(Tools tools) : _tools(std::move(tools)) {}
    bool FitsCaptions = true; // all get smaller together; false: somebody else sees to that
    bool MustBeSeen = false;  // they answer a question
    ~MenuRows();

    struct Row {
        std::string Name; // of the element
        std::string Class;
        std::function<std::string()> Caption;
        Handler<> Click;
        std::function<bool()> IsEnabled = {}; // empty: always
    };
    /// Its caption is a label named "caption".
    std::shared_ptr<Ui::Button> Add(Ui::Element& into, Row row);
    /// Something else that keys reach.
    void AddPlace(const Ui::ElementPtr& element, Handler<> use);
    /// A text that pointers don't see.
    std::shared_ptr<Ui::Label> AddText(Ui::Element& into, std::string_view cls, std::string text) const;
    /// Runs with each refresh.
    void OnRefresh(Handler<> run) { _others.push_back(std::move(run)); }
    void Refresh();
    /// Forgets all, for the screen is built anew.
    void Clear();

    /// Takes the keys until `ReleaseKeys`, for the rows that are there now. A text that can be scrolled is asked first
    /// whether it goes in a direction.
    void TakeKeys(std::string layer, Handler<> cancel, std::function<bool(NavDirection)> scroll = {});
    void ReleaseKeys();
    /// The same, after rows have changed.
    void RenewKeys();
    /// Leads keys to the one of that name, unless it can't be used.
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
