#pragma once

#include "engine/ui/Events.hpp"
#include "engine/ui/Style.hpp"
#include "engine/ui/Timer.hpp"
#include "engine/ui/Transform.hpp"

#include <any>
#include <limits>
#include <string_view>
#include <typeindex>

namespace Quillmere::Ui {

class DrawList;
class Painter;
class Panel;
struct Painting;

using ElementPtr = std::shared_ptr<Element>;

/// Position: the pointer finds the element. Ignore: it does not, but still finds the element's children.
enum class Picking : std::uint8_t { Position, Ignore };

struct Edges {
    float left = 0, top = 0, right = 0, bottom = 0;
};

/// Where the last layout put an element: not-a-number everywhere until there was one.
struct Geometry {
    Rect box{NaN, NaN, NaN, NaN}; // the border box, from the top left of the parent's
    Edges margin{NaN, NaN, NaN, NaN}, border{NaN, NaN, NaN, NaN}, padding{NaN, NaN, NaN, NaN};
    Edges offsets{NaN, NaN, NaN, NaN}; // the distances to the four edges of the parent's padding box

private:
    static constexpr float NaN = std::numeric_limits<float>::quiet_NaN();
};

/// Names a handler. 0 names none.
using HandlerId = std::uint32_t;

/// A box on the screen: what all screens are made of.
///
/// A parent owns its children. Whoever holds an ElementPtr keeps a removed element with its children, handlers and
/// inline style, and may add it again. Handlers and timers must not hold the element's own ElementPtr: it would never
/// go.
class Element : public std::enable_shared_from_this<Element> {
public:
    explicit Element(std::string name = {});
    virtual ~Element();
    Element(const Element&) = delete;
    Element& operator=(const Element&) = delete;

    /// "Element", "Label", "Button": what a sheet's selectors and tests call it.
    virtual std::string_view Kind() const { return "Element"; }

    // ---- The tree

    Element* Parent() const { return _parent; } // null: none
    Panel* Host() const { return _host; }       // null: not on a panel
    const std::vector<ElementPtr>& Children() const { return _children; }
    /// As the last child; it leaves its old parent first. Throws InvalidOperation for the element itself and what it
    /// stands in.
    void Add(ElementPtr child);
    /// An index past the end is the end.
    void Insert(std::size_t index, ElementPtr child);
    /// Without a parent: nothing.
    void Remove();
    void Clear();
    std::size_t Index() const;
    /// Among its siblings, 0 is the back. Not a removal: nobody is told.
    void MoveTo(std::size_t index);
    /// The first of that name, itself included, depth first. Null: none.
    ElementPtr Find(std::string_view name) const;
    std::vector<ElementPtr> FindAll(const std::function<bool(const Element&)>& test) const;

    const std::string& Name() const { return _name; }
    void SetName(std::string name);
    const std::vector<std::string>& Classes() const { return _classes; }
    bool HasClass(std::string_view) const;
    void SetClass(std::string_view, bool on = true);
    /// With all it stands in.
    bool Enabled() const;
    void SetEnabled(bool);
    Picking PickMode() const { return _picking; }
    /// For itself only.
    void SetPicking(Picking);
    bool Focusable() const { return _focusable; }
    void SetFocusable(bool);

    std::any data; // one value for whoever made the element

    // ---- Looks and places

    InlineStyle& Style() { return _style; }
    const InlineStyle& Style() const { return _style; }
    /// Always up to date.
    const ResolvedStyle& Resolved() const;
    /// Of the last layout, also after removal.
    const Geometry& Layout() const { return _layout; }

    /// The content box in the element's own space, which begins at the top left of its border box.
    Rect Content() const;
    /// The border box on the panel, around all transforms of this moment.
    Rect Bound() const;
    Vec2 ToLocal(Vec2 panel) const;
    Vec2 ToPanel(Vec2 local) const;
    /// From the element's space into its parent's.
    Transform InParent() const;
    /// From the element's space into the panel's.
    Transform OnPanel() const;

    // ---- Events

    template <class E>
    HandlerId On(std::function<void(E&)> run, Phase phase = Phase::Up)
    {
        return AddHandler(typeid(E), phase, [run = std::move(run)](Event& event) { run(static_cast<E&>(event)); });
    }
    /// Makes the element something to click: an unstopped press on it or below it takes the pointer.
    HandlerId OnClick(std::function<void(Click&)>, PointerButton = PointerButton::Primary);
    /// 0 and old ids are harmless.
    void Off(HandlerId);

    /// From now on moves, release and cancel of this pointer come here. The holder before hears CaptureLost.
    void Capture(int pointer);
    bool HasCapture(int pointer) const;
    void Release(int pointer);

    // ---- Timers: frame time, standing still while the element is off the panel

    TimerPtr After(std::chrono::milliseconds, std::function<void()>);
    /// Keeps its mean rate. 0: once a frame.
    TimerPtr Every(std::chrono::milliseconds, std::function<void()>);

    // ---- Painting

    /// Runs at the next drawing after Repaint, a new size or a change of a resolved colour. Must not change the tree.
    void OnPaint(std::function<void(Painter&)>);
    void Repaint();

    /// The element's paint function and what it last gave. Null: none. For drawing alone.
    Painting* Painted() const { return _painting.get(); }

    /// Adds what the element itself shows above what was painted and below its children, such as a label's text.
    virtual void Draw(DrawList&) const {}

protected:
    /// Of what the element itself holds, such as a text, without padding and border.
    struct Widths {
        float narrowest = 0, widest = 0;
    };
    /// Layout asks these two when the element has no children in flow, and keeps the answers until ContentChanged or a
    /// change of style.
    virtual Widths ContentWidths() const { return {}; }
    virtual float ContentHeight([[maybe_unused]] float width) const { return 0; }
    void ContentChanged();
    /// Something looks different, but lies where it was.
    void LooksChanged();

    Vec2 _shift; // moves all children: a scroll view's

private:
    friend class InlineStyle;
    friend class Panel;

    HandlerId AddHandler(std::type_index event, Phase, std::function<void(Event&)>);

    Element* _parent = nullptr;
    Panel* _host = nullptr;
    std::vector<ElementPtr> _children;
    std::string _name;
    std::vector<std::string> _classes;
    InlineStyle _style{*this};
    Geometry _layout;
    std::shared_ptr<Painting> _painting;
    bool _enabled = true, _focusable = false;
    Picking _picking = Picking::Position;
};

} // namespace Quillmere::Ui
