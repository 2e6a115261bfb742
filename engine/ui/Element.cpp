/*
 * Keeps the tree of elements and what depends on an element's place in it: panel, style, layout
 * marks, events and timers. Insert and Remove go through Unlink and ChangeHost, which gives the
 * whole subtree its new panel before a handler hears of it. Style changes leave marks that climb
 * to the root, and Resolved works the style out when it is asked, parents first. Handlers may
 * change the tree and the handler lists while an event runs, so the event code holds what it
 * visits by shared pointers.
 */
#include "engine/ui/Element.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/ui/HoldsItself.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/Pointers.hpp"
#include "engine/ui/Timers.hpp"
#include "engine/ui/style/Cascade.hpp"

#include <numbers>

namespace Quillmere::Ui {

struct Element::Listener {
    HandlerId id;
    std::type_index event;
    Phase phase;
    PointerButton button; // only for clicks
    std::function<void(Event&)> run;
};

Element::Element(std::string name) : _name(std::move(name)) {}

Element::~Element()
{
    for (const ElementPtr& child : _children) // others may still hold them
        child->_parent = nullptr;
    for (const TimerPtr& timer : _timers)
        timer->_owner = nullptr;
}

// ---- The tree

void Element::Add(ElementPtr child)
{
    Insert(_children.size(), std::move(child));
}

void Element::Insert(std::size_t index, ElementPtr child)
{
    if (!child)
        throw Errors::ArgumentNull("child");
    // Checked before anything changes, so a throw leaves both trees as they were.
    for (const Element* element = this; element; element = element->_parent) {
        if (element == child.get())
            throw Errors::InvalidOperation(fmt::format("The element \"{}\" can't stand in itself.", child->_name));
    }
    Panel* const old = child->_host;
    child->Unlink();
    // Clamped only now, since a child that moves within this parent has just left the list. With
    // children a, b, c, inserting a at 3 finds two left, so 3 becomes 2 and the order b, c, a.
    index = std::min(index, _children.size());
    auto& children = _children.ToChange();
    children.insert(children.begin() + static_cast<std::ptrdiff_t>(index), child);
    child->_parent = this;
    child->ChangeHost(old);
}

void Element::Remove()
{
    if (!_parent)
        return;
    // The parent's list may hold the last pointer, and ChangeHost still needs the element after
    // Unlink.
    const ElementPtr self = shared_from_this();
    Panel* const old = _host;
    Unlink();
    ChangeHost(old);
}

void Element::Clear()
{
    // Children() shares the list, so the first removal copies it and the loop keeps walking the
    // old one. A Detached handler may have moved a later child to another parent, which then keeps
    // it.
    for (const ElementPtr& child : Children()) {
        if (child->_parent == this)
            child->Remove();
    }
}

/// Takes the element out of the parent's list, without events.
void Element::Unlink()
{
    if (!_parent)
        return;
    _parent->ContentChanged();
    auto& siblings = _parent->_children.ToChange();
    siblings.erase(siblings.begin() + static_cast<std::ptrdiff_t>(Index()));
    _parent = nullptr;
}

static void Collect(const ElementPtr& element, std::vector<ElementPtr>& all)
{
    all.push_back(element);
    for (const ElementPtr& child : element->Children())
        Collect(child, all);
}

/// To be called when the element has another parent: that changes its place, its inherited style, and maybe the panel.
void Element::ChangeHost(Panel* old)
{
    Panel* const host = _parent ? _parent->_host : nullptr;
    std::vector<ElementPtr> all; // parents first
    Collect(shared_from_this(), all);
    // All get the new panel before the first event, so handlers don't meet a subtree that is half
    // moved.
    for (const ElementPtr& element : all)
        element->SetHost(host);
    if (_parent) {
        _parent->ContentChanged();
        // SetHost sets the stale marks directly, so the parents haven't heard of them yet.
        _parent->NoteStaleBelow();
    }
    if (!old && !host)
        return;

    if (old)
        old->_pointers->Forget(all);
    // Children first. A move within one panel sends Detached and then Attached, too. `_isTold`
    // pairs them: an element that hasn't got Attached gets no Detached.
    for (auto element = all.rbegin(); element != all.rend(); ++element) {
        if (std::exchange((*element)->_isTold, false))
            (*element)->Tell(Detached());
    }
    // A handler may have moved elements again and told them already, so `_host` and `_isTold` are
    // asked anew for each one.
    for (const ElementPtr& element : all) {
        if (element->_host && !std::exchange(element->_isTold, true))
            element->Tell(Attached());
    }
}

void Element::SetHost(Panel* host)
{
    if (_host != host) {
        // A timer runs only while there is a panel, so `_host` isn't null when one has to stop.
        // That must happen before `_host` changes, because UpdateTimer knows only the current
        // panel.
        for (const TimerPtr& timer : _timers) {
            if (timer->_isRunning)
                _host->_timers->Stop(*timer);
        }
        _host = host;
        for (const TimerPtr& timer : _timers)
            UpdateTimer(*timer);
    }
    // Needed on the same panel, too: another parent means other inherited values.
    _sheetStyle = nullptr;
    _styleStale = _styleStaleBelow = true;
    _layoutStale = true;
    _measured = {};
    _toldLayout.reset();
}

std::size_t Element::Index() const
{
    if (!_parent)
        return 0;
    const auto& siblings = _parent->_children;
    return static_cast<std::size_t>(
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& one) { return one.get() == this; }) -
        siblings.begin());
}

void Element::MoveTo(std::size_t index)
{
    if (!_parent)
        return;
    auto& siblings = _parent->_children.ToChange();
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(Index());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (from == to)
        return;
    // From a, b, c, d, moving a to 2 gives b, c, a, d, and moving d to 1 gives a, d, b, c. The
    // others keep their order.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    _parent->ContentChanged();
}

ElementPtr Element::Find(std::string_view name) const
{
    if (_name == name)
        return shared_from_this();
    for (const ElementPtr& child : _children) {
        if (ElementPtr found = child->Find(name))
            return found;
    }
    return nullptr;
}

std::vector<ElementPtr> Element::FindAll(const std::function<bool(const Element&)>& test) const
{
    std::vector<ElementPtr> all;
    Collect(shared_from_this(), all);
    std::erase_if(all, [&](const ElementPtr& element) { return !test(*element); });
    return all;
}

void Element::SetName(std::string name)
{
    if (_name == name)
        return;
    _name = std::move(name);
    SheetStyleChanged();
}

bool Element::HasClass(std::string_view name) const
{
    return std::find(_classes.begin(), _classes.end(), name) != _classes.end();
}

void Element::SetClass(std::string_view name, bool on)
{
    // Splits at the first blank and leaves the rest to the next call. Two blanks in a row yield an
    // empty name, which is skipped below.
    if (const std::size_t blank = name.find(' '); blank != name.npos) {
        SetClass(name.substr(0, blank), on);
        return SetClass(name.substr(blank + 1), on);
    }
    if (name.empty() || HasClass(name) == on)
        return;
    if (on)
        _classes.emplace_back(name);
    else
        std::erase(_classes, name);
    SheetStyleChanged();
}

bool Element::Enabled() const
{
    return _enabled && (!_parent || _parent->Enabled());
}

void Element::SetEnabled(bool enabled)
{
    if (std::exchange(_enabled, enabled) == enabled)
        return;
    // Enabled() asks the parents, so the whole subtree may now match other selectors.
    std::vector<ElementPtr> all;
    Collect(shared_from_this(), all);
    for (const ElementPtr& element : all)
        element->SheetStyleChanged();
}

void Element::SetPicking(Picking picking)
{
    if (std::exchange(_picking, picking) != picking && _host)
        _host->_pointers->SomethingMoved();
}

void Element::SetFocusable(bool focusable)
{
    _focusable = focusable;
}

// ---- Looks

const ResolvedStyle& Element::Resolved() const
{
    // Stale marks climb to the root, so when neither is set there, the whole tree is fresh. Off
    // the panel there is no such shortcut, and the parents are walked each time.
    const bool isFresh = _host && !_host->_root->_styleStale && !_host->_root->_styleStaleBelow;
    if (!isFresh)
        const_cast<Element*>(this)->Refresh(); // brings a cache up to date
    return _resolved;
}

void Element::Refresh()
{
    // Restyle reads the parent's values, and restyling the parent may mark this element stale, so
    // the check must come after it.
    if (_parent)
        _parent->Refresh();
    if (_styleStale)
        Restyle();
}

/// The parent's style must be up to date.
void Element::Restyle()
{
    static const SheetStyle noSheets;
    static const ResolvedStyle defaults;
    _styleStale = false;
    if (!_sheetStyle && _host) {
        const std::u32string_view around = _parent ? std::u32string_view(_parent->_marks) : U"";
        const States states{_hovers > 0, _isPressed && _hovers > 0, _isFocused, !Enabled()};
        _sheetStyle = &_host->_cascade->Find(Kind(), _classes, _name, states, around);
        // An element's marks are its parent's and those its sheets add, each once: "ab" and "bc"
        // give "abc". The children's lookup depends on them, so a change makes the children ask
        // the sheets again.
        std::u32string marks(around);
        for (const char32_t mark : _sheetStyle->marks) {
            if (marks.find(mark) == marks.npos)
                marks += mark;
        }
        if (marks != _marks) {
            _marks = std::move(marks);
            for (const ElementPtr& child : _children)
                child->SheetStyleChanged();
        }
    }
    const SheetStyle& sheets = _sheetStyle ? *_sheetStyle : noSheets;
    ResolvedStyle style = sheets.Under(_parent ? _parent->_resolved : defaults, _style._values);
    const StyleDifference difference(style, _resolved);
    if (!difference.any)
        return;
    _resolved = std::move(style);
    LooksChanged();
    if (_host)
        _host->_pointers->SomethingMoved(); // the element may have moved or disappeared
    if (difference.layout)
        LayoutChanged();
    if (difference.inherited) {
        for (const ElementPtr& child : _children)
            child->StyleChanged();
    }
}

void Element::StyleChanged()
{
    if (std::exchange(_styleStale, true))
        return;
    if (_parent)
        _parent->NoteStaleBelow();
}

void Element::NoteStaleBelow()
{
    // Stops at a marked element, because its parents are marked already. Code that sets the flag
    // directly, as SetHost does, must see to it that this stays true.
    for (Element* element = this; element && !std::exchange(element->_styleStaleBelow, true);)
        element = element->_parent;
}

void Element::SheetStyleChanged()
{
    _sheetStyle = nullptr;
    StyleChanged();
}

void Element::ContentChanged()
{
    LayoutChanged();
    LooksChanged();
}

void Element::LayoutChanged()
{
    for (Element* element = this; element && !element->_layoutStale; element = element->_parent) {
        element->_layoutStale = true;
        element->_measured = {};
    }
}

void Element::LooksChanged()
{
    if (_host)
        ++_host->_looks;
}

void Element::SetShift(Vec2 shift)
{
    if (_shift == shift)
        return;
    // No layout is needed: the children add the shift in Movement() whenever their place is asked.
    _shift = shift;
    LooksChanged();
    if (_host)
        _host->_pointers->SomethingMoved();
}

// ---- Places

bool Element::IsPlaced() const
{
    return _host && _host->IsCalm() && !std::isnan(_layout.box.width);
}

Rect Element::Content() const
{
    // A box 100 wide with borders of 2 and paddings of 10 leaves 100 - 12 - 2 - 10 = 76. Edges
    // wider than the box leave 0, not less.
    const auto& [box, margin, border, padding, offsets] = _layout;
    const float left = border.left + padding.left;
    const float top = border.top + padding.top;
    return {left, top, std::max(box.width - left - border.right - padding.right, 0.f),
            std::max(box.height - top - border.bottom - padding.bottom, 0.f)};
}

Rect Element::PaddingBox() const
{
    const auto& [left, top, right, bottom] = _layout.border;
    return {left, top, _layout.box.width - left - right, _layout.box.height - top - bottom};
}

Transform Element::InParent() const
{
    const ResolvedStyle& style = Resolved();
    const Rect& box = _layout.box;
    Transform transform;
    transform.place = Vec2{box.x, box.y} + Movement();
    if (style.scale == Vec2{1, 1} && style.rotate == 0)
        return transform;

    // `x` and `y` are where the unit axes go. At 90 degrees `x` becomes (0, 1), which points down,
    // so elements turn clockwise.
    const float angle = style.rotate * std::numbers::pi_v<float> / 180;
    transform.x = Vec2{std::cos(angle), std::sin(angle)} * style.scale.x;
    transform.y = Vec2{-std::sin(angle), std::cos(angle)} * style.scale.y;
    const Vec2 origin{style.transformOrigin.x.Of(box.width), style.transformOrigin.y.Of(box.height)};
    // Keeps the origin in place. Scaling a 100 by 40 box by 2 about its middle sends (50, 20) to
    // (100, 40), so the box moves back by (50, 20).
    transform.place += origin - transform.Direction(origin);
    return transform;
}

Vec2 Element::Movement() const
{
    const auto& [x, y] = Resolved().translate;
    return (_parent ? _parent->_shift : Vec2()) + Vec2{x.Of(_layout.box.width), y.Of(_layout.box.height)};
}

bool Element::IsFarOutside() const
{
    constexpr float reach = 200; // how far parts may stick out of a row
    if (!_parent || !_parent->_scrolls)
        return false;
    const Rect view = _parent->PaddingBox();
    const Rect place = InParent().Bound({0, 0, _layout.box.width, _layout.box.height});
    return place.Bottom() < view.y - reach || place.y > view.Bottom() + reach || place.Right() < view.x - reach ||
           place.x > view.Right() + reach;
}

Transform Element::OnPanel() const
{
    return _parent ? _parent->OnPanel() * InParent() : InParent();
}

Rect Element::Bound() const
{
    return OnPanel().Bound({0, 0, _layout.box.width, _layout.box.height});
}

Vec2 Element::ToLocal(Vec2 panel) const
{
    return OnPanel().Inverse().Point(panel);
}

Vec2 Element::ToPanel(Vec2 local) const
{
    return OnPanel().Point(local);
}

// ---- Events

HandlerId Element::AddHandler(std::type_index event, Phase phase, std::function<void(Event&)> run, PointerButton button)
{
    RefuseToHoldItself(*this, run);
    // Ids rise over all elements together. So each list stays sorted by id, and one `last` can
    // mark the start of an event for a whole path.
    _handlers.push_back(std::make_shared<Listener>(Listener{++_lastHandler, event, phase, button, std::move(run)}));
    return _lastHandler;
}

HandlerId Element::OnClick(Handler<Click&> run, PointerButton button)
{
    return AddHandler(
        typeid(Click), Phase::Up,
        [run = std::move(run), button](Event& event) {
            if (auto& click = static_cast<Click&>(event); click.button == button)
                run(click);
        },
        button);
}

void Element::Off(HandlerId id)
{
    std::erase_if(_handlers, [id](const auto& handler) { return handler->id == id; });
}

bool Element::HasClick(PointerButton button) const
{
    return std::any_of(_handlers.begin(), _handlers.end(), [button](const auto& handler) {
        return handler->event == typeid(Click) && handler->button == button;
    });
}

/// Runs the handlers up to `last`, the newest when the event began. They may add and remove handlers, so each is looked
/// for anew. Ends when the element leaves `panel`, unless that is null.
void Element::Run(Event& event, std::type_index type, Phase phase, HandlerId last, const Panel* panel)
{
    HandlerId done = 0;
    while (!panel || _host == panel) {
        // The list is sorted by id, so the first match past `done` is the next in order, even when
        // the list has changed.
        const auto next = std::find_if(_handlers.begin(), _handlers.end(), [&](const auto& handler) {
            return handler->id > done && handler->event == type && handler->phase == phase;
        });
        if (next == _handlers.end() || (*next)->id > last)
            return;
        const std::shared_ptr<Listener> handler = *next; // it may remove itself
        done = handler->id;
        try {
            handler->run(event);
        } catch (...) {
            ReportLostError(Log(""), std::current_exception());
        }
    }
}

void Element::Tell(Event& event, std::type_index type)
{
    if (_handlers.empty())
        return;
    const ElementPtr self = shared_from_this();
    const HandlerId last = _lastHandler;
    event.target = this;
    // The panel is null because Detached arrives when the element may have left it. Stopping the
    // event has no effect here.
    Run(event, type, Phase::Down, last, nullptr);
    Run(event, type, Phase::Up, last, nullptr);
}

void Element::Walk(Event& event, std::type_index type)
{
    // Fixed before the first handler runs, so later changes of parents don't alter the route.
    // Elements that leave the panel meanwhile are passed over, since Run ends at once for them.
    std::vector<ElementPtr> path; // the target first
    for (Element* element = this; element; element = element->_parent)
        path.push_back(element->shared_from_this());
    const Panel* const panel = _host;
    const HandlerId last = _lastHandler;
    const auto run = [&](const ElementPtr& element, Phase phase) { element->Run(event, type, phase, last, panel); };

    event.target = this;
    // For a button in a box in the root: root and box down, button down and up, then box and root
    // up. A stop takes effect between elements, so it doesn't keep handlers of the same element
    // from running.
    for (std::size_t i = path.size() - 1; i > 0 && !event.Stopped(); --i)
        run(path[i], Phase::Down);
    if (!event.Stopped()) {
        run(path[0], Phase::Down);
        run(path[0], Phase::Up);
    }
    for (std::size_t i = 1; i < path.size() && !event.Stopped(); ++i)
        run(path[i], Phase::Up);
}

Vec2 PointerEvent::Local(const Element& element) const
{
    return element.ToLocal(position);
}

void Element::Capture(int pointer)
{
    if (_host)
        _host->_pointers->Capture(pointer, shared_from_this());
}

bool Element::HasCapture(int pointer) const
{
    return _host && _host->_pointers->Holder(pointer).get() == this;
}

void Element::Release(int pointer)
{
    if (HasCapture(pointer))
        _host->_pointers->Capture(pointer, nullptr);
}

// ---- Timers

TimerPtr Element::After(std::chrono::milliseconds time, Handler<> run)
{
    return AddTimer(time, false, std::move(run));
}

TimerPtr Element::Every(std::chrono::milliseconds time, Handler<> run)
{
    return AddTimer(time, true, std::move(run));
}

TimerPtr Element::AddTimer(std::chrono::milliseconds time, bool repeats, std::function<void()> run)
{
    RefuseToHoldItself(*this, run);
    // Whoever still holds a timer may cancel it, even when the element has gone: the element has to tell it.
    std::erase_if(_timers, [](const TimerPtr& timer) { return timer->_isDone && timer.use_count() == 1; });
    auto timer = std::make_shared<Timer>();
    timer->_owner = this;
    timer->_run = std::move(run);
    // In seconds; a negative time counts as 0.
    timer->_interval = timer->_left = std::max(0.0, std::chrono::duration<double>(time).count());
    timer->_repeats = repeats;
    _timers.push_back(timer);
    UpdateTimer(*timer);
    return timer;
}

/// A timer's time goes on while it is wanted and the element is on the panel.
void Element::UpdateTimer(Timer& timer)
{
    // Compares what should be with what is, so it can be called after any change. A timer made off
    // the panel isn't started until SetHost calls this.
    const bool runs = _host && !timer._isDone;
    if (runs && !timer._isRunning)
        _host->_timers->Start(timer);
    else if (!runs && timer._isRunning)
        _host->_timers->Stop(timer);
}

} // namespace Quillmere::Ui
