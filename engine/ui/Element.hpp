#pragma once

#include "engine/base/Handler.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/ui/Children.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "engine/ui/Events.hpp"
#include "engine/ui/Timer.hpp"
#include "engine/ui/drawing/Transform.hpp"
#include "engine/ui/style/Style.hpp"

#include <any>
#include <chrono>
#include <limits>
#include <string_view>
#include <typeindex>

namespace Quillmere::Ui {

class DrawList;
class Painter;
class Panel;
struct Painting;
struct SheetStyle;

/// Position: the pointer finds the element. Ignore: the pointer finds only what lies beneath it, and its children.
enum class Picking : std::uint8_t { Position, Ignore };

struct Edges {
    float left = 0, top = 0, right = 0, bottom = 0;

    bool operator==(const Edges&) const = default;
};

/// Where the last layout put an element. All is not-a-number before the first one, and while it isn't displayed.
struct Geometry {
    static constexpr float None = std::numeric_limits<float>::quiet_NaN();

    Rect box{None, None, None, None}; // the border box, from the top left of the parent's
    Edges margin{None, None, None, None}, border = margin, padding = margin;
    Edges offsets = margin; // the distances to the four edges of the parent's padding box
};

/// Names one handler of one element. 0 names none.
using HandlerId = std::uint32_t;

/// A box on the screen: what all screens are made of.
///
/// A parent owns its children. An ElementPtr keeps a removed element with its children, handlers and inline style, so
/// that it can be added again. Handlers and timers must not hold the element's own ElementPtr: it would never go.
class Element : public OwnsFlows {
public:
    explicit Element(std::string name = {});
    virtual ~Element();
    Element(const Element&) = delete;
    Element& operator=(const Element&) = delete;

    std::weak_ptr<Element> weak_from_this() const
    {
        const auto self = std::static_pointer_cast<const Element>(OwnsFlows::weak_from_this().lock());
        return std::const_pointer_cast<Element>(self);
    }
    ElementPtr shared_from_this() const { return ElementPtr(weak_from_this()); }

    /// "Element", "Label", "Button": what a sheet's selectors and tests call it.
    virtual std::string_view Kind() const { return "Element"; }
    /// What the player reads on it, without styles.
    virtual std::string Text() const { return {}; }

    // ---- The tree

    Element* Parent() const { return _parent; } // null without a parent
    Panel* Host() const { return _host; }       // null off the panel
    Ui::Children Children() const { return _children; }
    /// Adds the child as the last one; it leaves its old parent first. Throws InvalidOperation for the element itself
    /// and its parents.
    void Add(ElementPtr child);
    /// An index past the end is the end.
    void Insert(std::size_t index, ElementPtr child);
    void Remove();
    void Clear();
    std::size_t Index() const;
    /// Changes the place among the siblings; 0 is at the back. Sends no events.
    void MoveTo(std::size_t index);
    /// The first element of that name, itself included, depth first. Null: none.
    ElementPtr Find(std::string_view name) const;
    std::vector<ElementPtr> FindAll(const std::function<bool(const Element&)>& test) const;

    const std::string& Name() const { return _name; }
    void SetName(std::string name);
    const std::vector<std::string>& Classes() const { return _classes; }
    bool HasClass(std::string_view) const;
    void SetClass(std::string_view, bool on = true);
    /// False also while a parent is disabled.
    bool Enabled() const;
    void SetEnabled(bool);
    Picking PickMode() const { return _picking; }
    /// Leaves the children as they are.
    void SetPicking(Picking);
    bool Focusable() const { return _focusable; }
    void SetFocusable(bool);

    std::any data; // free for the code that made the element

    // ---- Looks and places

    InlineStyle& Style() { return _style; }
    const InlineStyle& Style() const { return _style; }
    const ResolvedStyle& Resolved() const;
    /// What the last layout gave, also after removal.
    const Geometry& Layout() const { return _layout; }

    /// The content box in the element's own space, which begins at the top left of its border box.
    Rect Content() const;
    /// The content box with its padding.
    Rect PaddingBox() const;
    /// The upright rectangle around the border box on the panel, with all transforms of this moment.
    Rect Bound() const;
    Vec2 ToLocal(Vec2 panel) const;
    Vec2 ToPanel(Vec2 local) const;
    Transform InParent() const;
    /// How far `translate` and the parent's scrolling move the element from where the layout put it.
    Vec2 Movement() const;
    /// True for a child of a scroll view that is far out of sight, and needn't be drawn.
    bool IsFarOutside() const;
    Transform OnPanel() const;

    // ---- Events

    template <class E>
    HandlerId On(Handler<E&> run, Phase phase = Phase::Up)
    {
        static_assert(!std::is_same_v<E, Click>, "OnClick knows the button");
        static_assert(!std::is_same_v<E, Event> && !std::is_same_v<E, PointerEvent>, "nobody sends a plain one");
        return AddHandler(typeid(E), phase, [run = std::move(run)](Event& event) { run(static_cast<E&>(event)); });
    }
    /// Makes the element clickable: it captures a press on it or its children, unless a handler stops the event.
    HandlerId OnClick(Handler<Click&>, PointerButton = PointerButton::Primary);
    /// Removes a handler. Ids that aren't the element's do nothing.
    void Off(HandlerId);

    /// From now on this element gets the pointer's moves, release and cancel. The element that had captured it before
    /// gets CaptureLost.
    void Capture(int pointer);
    bool HasCapture(int pointer) const;
    void Release(int pointer);

    // ---- Timers: frame time, standing still while the element is off the panel

    TimerPtr After(std::chrono::milliseconds, Handler<>);
    /// Keeps its average rate when frames come late. 0 means once a frame.
    TimerPtr Every(std::chrono::milliseconds, Handler<>);

    // ---- Painting

    /// Runs at the next drawing after Repaint, a new size or a change of a resolved colour. Must not change the tree.
    void OnPaint(Handler<Painter&>);
    void Repaint();

    /// The paint function and what it last drew. Null without a paint function. Only the engine's drawing needs this.
    Painting* Painted() const { return _painting.get(); }

    /// Draws the element's own content, such as a label's text, below its children.
    virtual void Draw(DrawList&) const {}

protected:
    /// The width of the element's own content, such as a text, without padding and border.
    struct Widths {
        float narrowest = 0, widest = 0;
    };
    /// Layout asks these two when the element has no children in flow, and keeps the answers until ContentChanged or a
    /// change of style. Rounding can make `width` a little less than `widest`.
    virtual Widths ContentWidths() const { return {}; }
    virtual float ContentHeight([[maybe_unused]] float width) const { return 0; }
    void ContentChanged();
    /// To be called when the element looks different but keeps its place.
    void LooksChanged();

    /// Moves all children, without a layout, as a scroll view does.
    void SetShift(Vec2);
    Vec2 Shift() const { return _shift; }
    bool _scrolls = false; // true: children keep their height when there isn't room for all
    /// Called in the middle of the layout, for elements that scroll.
    virtual void ChildrenPlaced() {}
    /// False when something has changed since the last layout, or when the element isn't displayed.
    bool IsPlaced() const;

private:
    friend class InlineStyle;
    friend class Layouter;
    friend class Panel;
    friend class Pointers;
    friend class Timer;

    struct Listener;

    HandlerId AddHandler(std::type_index event, Phase, std::function<void(Event&)>, PointerButton = {});
    void Run(Event&, std::type_index, Phase, HandlerId last, const Panel*);
    /// Sends an event to this element only.
    template <class E>
    void Tell(E&& event)
    {
        Tell(event, typeid(E));
    }
    void Tell(Event&, std::type_index);
    /// Sends an event from the root to this element and back.
    template <class E>
    void Walk(E& event)
    {
        Walk(event, typeid(E));
    }
    void Walk(Event&, std::type_index);
    bool HasClick(PointerButton) const;
    TimerPtr AddTimer(std::chrono::milliseconds, bool repeats, std::function<void()>);
    void UpdateTimer(Timer&);

    void Unlink();
    void ChangeHost(Panel* old);
    void SetHost(Panel*);

    void StyleChanged();      // to be called when inline or inherited values change
    void SheetStyleChanged(); // to be called when name, classes or states change
    void NoteStaleBelow();
    void Refresh();
    void Restyle();
    void LayoutChanged();

    Element* _parent = nullptr;
    Panel* _host = nullptr;
    Ui::Children _children;
    std::string _name;
    std::vector<std::string> _classes;
    float _order = 0;                                          // only for documents: see Panel::Open
    bool _enabled = true, _focusable = false, _isTold = false; // `_isTold`: has got Attached
    Picking _picking = Picking::Position;

    // A stale element marks its parents, too: `_styleStaleBelow` for styles, `_layoutStale` for the layout.
    InlineStyle _style{*this};
    ResolvedStyle _resolved;
    const SheetStyle* _sheetStyle = nullptr; // null until the sheets are asked
    std::u32string _marks;                   // of the element and its parents: see SheetStyle
    bool _styleStale = true, _styleStaleBelow = false;
    int _hovers = 0;
    bool _isFocused = false, _isPressed = false;

    Geometry _layout;
    bool _layoutStale = true;
    struct {
        std::optional<Widths> widths;
        std::array<Vec2, 3> heights{Vec2{-1, 0}, Vec2{-1, 0}, Vec2{-1, 0}}; // the latest first
        std::optional<std::tuple<Vec2, Edges, Edges, bool>> arrangement;
    } _measured; // empty while the layout is stale
    struct ToldLayout {
        Rect box, content;
    };
    std::optional<ToldLayout> _toldLayout;

    Vec2 _shift;
    std::vector<std::shared_ptr<Listener>> _handlers; // sorted by id
    static inline HandlerId _lastHandler = 0;
    std::vector<TimerPtr> _timers;
    std::shared_ptr<Painting> _painting;
};

} // namespace Quillmere::Ui
