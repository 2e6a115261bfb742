/*
 * Keeps one tree of elements styled and placed over the window, and answers what lies at a point,
 * where a finger aims and which element has the focus. Changes leave stale marks; Update works
 * them off, styles before layout, and sends GeometryChanged, whose handlers may make another round
 * necessary. Pointer input goes on to Pointers, which comes back for Pick, IsInside and
 * FocusNearest. Points are in units from the top left, and PixelsPerUnit ties them to the window's
 * pixels.
 */
#include "engine/ui/Panel.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/ui/Inspection.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Pointers.hpp"
#include "engine/ui/Timers.hpp"
#include "engine/ui/style/Cascade.hpp"

namespace Quillmere::Ui {

constexpr int MostRounds = 16;

// Pointers gets the panel while it is still being built: members declared after _pointers, such as
// _timers and _focused, don't exist yet in its constructor.
Panel::Panel()
    : _root(std::make_shared<Element>("panel")), _cascade(std::make_unique<Cascade>()),
      _pointers(std::make_unique<Pointers>(*this)), _timers(std::make_unique<Timers>())
{
    _root->SetPicking(Picking::Ignore);
    _root->SetHost(this);
    _root->_isTold = true;
}

Panel::~Panel()
{
    _pointers.reset(); // first, so that no events are sent
    // Whoever still holds an element keeps it alive after the panel, and its host would then point
    // to freed memory.
    for (const ElementPtr& element : _root->FindAll([](const Element&) { return true; }))
        element->SetHost(nullptr);
}

// ---- Space

void Panel::SetWindow(int width, int height, float dotsPerInch)
{
    // Stored before the early return, as a new density alone changes only FingerSlack and needs no
    // layout.
    _dotsPerInch = dotsPerInch;
    // At a size of 0 PixelsPerUnit would be 0, and FromScreen and PlaceAll divide by it.
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (_width == width && _height == height)
        return;
    _width = width;
    _height = height;
    _root->ContentChanged();
}

// A larger zoom leaves the root fewer units: a window of 1600 by 1200 pixels has 800 by 600 of
// them at zoom 2.
void Panel::SetZoom(float zoom)
{
    if (std::exchange(_zoom, zoom) != zoom)
        _root->ContentChanged();
}

// The tighter side decides. 1920 by 1080 pixels give min(1.2, 0.9) = 0.9, so the root is about
// 2133 by 1200 units.
float Panel::PixelsPerUnit() const
{
    return std::min(static_cast<float>(_width) / 1600, static_cast<float>(_height) / 1200) * _zoom;
}

// Turns y over before scaling. With a height of 1080 and 0.9 pixels per unit, pixel (90, 990)
// becomes (100, 100).
Vec2 Panel::FromScreen(Vec2 pixels) const
{
    return Vec2{pixels.x, static_cast<float>(_height) - pixels.y} / PixelsPerUnit();
}

Vec2 Panel::ToScreen(Vec2 units) const
{
    const Vec2 pixels = units * PixelsPerUnit();
    return {pixels.x, static_cast<float>(_height) - pixels.y};
}

// A fixed length on the glass, converted to units, but at least 10 units where that length would
// be less.
float Panel::FingerSlack() const
{
    constexpr float units = 10;
    return std::max(units, FingerSlackInches * _dotsPerInch / PixelsPerUnit());
}

// ---- Documents and styles

ElementPtr Panel::Open(std::string name, float order)
{
    auto document = std::make_shared<Element>(std::move(name));
    document->SetPicking(Picking::Ignore);
    // Out of the flow and stretched to all sides, so that documents lie over each other instead of
    // sharing the room.
    document->Style().Position(Position::Absolute).Inset(Px(0));
    document->_order = order;
    _root->Add(document);
    // Must come after Add, for SetOrder throws unless the root is the parent.
    SetOrder(document, order);
    return document;
}

void Panel::SetOrder(const ElementPtr& document, float order)
{
    if (!document || document->Parent() != _root.get())
        throw Errors::InvalidOperation("Only an open document has an order.");
    document->_order = order;
    // From the end, the document can't disturb the order of the others that the search relies on.
    // With orders 0, 5, 5, 10 and a new 5, the search finds the 10 at index 3, so the new one
    // lands above its equals. If none is higher, it stays last.
    document->MoveTo(_root->Children().size());
    const auto& all = _root->Children();
    const auto above = std::find_if(all.begin(), all.end(), [&](const auto& one) { return one->_order > order; });
    document->MoveTo(static_cast<std::size_t>(above - all.begin()));
}

auto Panel::Layers() const -> std::vector<Layer>
{
    std::vector<Layer> layers;
    for (const ElementPtr& document : _root->Children()) {
        if (document->Resolved().display != Display::None)
            layers.push_back({document->Name(), document->_order});
    }
    return layers;
}

void Panel::AddSheet(std::shared_ptr<const StyleSheet> sheet)
{
    _cascade->Add(std::move(sheet));
    for (const ElementPtr& element : _root->FindAll([](const Element&) { return true; }))
        element->SheetStyleChanged();
}

// ---- The frame

void Panel::Feed(const PointerInput& input)
{
    _pointers->Feed(input);
}

void Panel::RunTimers(double seconds)
{
    _timers->Run(seconds);
}

// Reads the mark for the children after Restyle, so that one set there is followed at once, and
// clears it before going down, so that one set during the walk is left for the next round.
void Panel::RefreshStyles(Element& element)
{
    if (element._styleStale)
        element.Restyle();
    if (!std::exchange(element._styleStaleBelow, false))
        return;
    for (const ElementPtr& child : element._children)
        RefreshStyles(*child);
}

// Asks the root alone, so a stale element has to carry its mark all the way up.
bool Panel::IsCalm() const
{
    return !_root->_layoutStale && !_root->_styleStale && !_root->_styleStaleBelow;
}

void Panel::Update()
{
    if (_focused && !CanFocus(*_focused))
        Focus(nullptr);
    ElementPtr restless;
    bool hasLooked = false;
    for (int round = 0; round < MostRounds; ++round) {
        RefreshStyles(*_root);
        if (_root->_layoutStale)
            restless = PlaceAll();
        // Elements under the pointers may get another style. Looked at once a frame, for that may move them away.
        if (IsCalm() && !std::exchange(hasLooked, true))
            _pointers->Update();
        // Asked again, because the enter and leave events just sent may have made styles stale.
        if (IsCalm()) {
            _isRestless = false;
            return;
        }
    }
    if (!std::exchange(_isRestless, true) && restless) // logged once, until the layout is calm again
        Log("").Write(LogLevel::Warning,
                      fmt::format("{} still changes after {} rounds of layout; the next frame goes on",
                                  Title(*restless), MostRounds));
}

/// Lays out once and sends the events. Returns the first element that has changed.
ElementPtr Panel::PlaceAll()
{
    const Vec2 pixels{static_cast<float>(_width), static_cast<float>(_height)};
    const auto moved = LayOut(*_root, pixels / PixelsPerUnit());
    _pointers->SomethingMoved(); // also when elements were only removed
    if (moved.empty())
        return nullptr;
    LooksChanged();
    for (const auto& [element, before] : moved) {
        // A handler called earlier in this loop may have taken the element out of the panel.
        if (element->Host() != this)
            continue;
        GeometryChanged event;
        event.before = before;
        event.after = element->Layout().box;
        element->Tell(event);
    }
    return moved.front().element;
}

// ---- Picking

ElementPtr Panel::Pick(Vec2 point) const
{
    return PickIn(*_root, point);
}

/// `point` is in the space of the element's parent.
ElementPtr Panel::PickIn(Element& element, Vec2 point) const
{
    const ResolvedStyle& style = element.Resolved();
    const Rect& box = element.Layout().box;
    if (style.display == Display::None || std::isnan(box.x) || element.IsFarOutside())
        return nullptr;
    const Vec2 local = element.InParent().Inverse().Point(point);
    // Where overflow is visible, children may stick out of the box, so they are tried even if the
    // point misses it. The last child is drawn on top and therefore asked first.
    if (style.overflow == Overflow::Visible || element.PaddingBox().Contains(local)) {
        const auto& children = element.Children();
        for (auto child = children.rbegin(); child != children.rend(); ++child) {
            if (ElementPtr found = PickIn(**child, local))
                return found;
        }
    }
    // Hidden visibility rules out only the element itself; its children were asked above and may
    // be visible.
    const bool takes = element.PickMode() == Picking::Position && style.visibility == Visibility::Visible;
    return takes && Rect{0, 0, box.width, box.height}.Contains(local) ? element.shared_from_this() : nullptr;
}

bool Panel::IsPressable(const Element& element)
{
    return element.HasClick(PointerButton::Primary) || element.Focusable();
}

const Element* Panel::PressedWith(const Element* touched)
{
    while (touched && !IsPressable(*touched))
        touched = touched->Parent();
    return touched;
}

Vec2 Panel::AimOfFinger(Vec2 point) const
{
    const float finger = FingerSize();
    const ElementPtr touched = Pick(point);
    // With a slack of 10 a finger is 44 units, so a touched button under 88 on its shorter side
    // keeps the point. A larger one may lose it to a small neighbour.
    if (const Element* const under = PressedWith(touched.get())) {
        const Rect box = under->Bound();
        if (std::min(box.width, box.height) < 2 * finger) // large elements, such as the land, can spare their edges
            return point;
    }
    Vec2 aim = point;
    float nearest = finger;
    for (const ElementPtr& one : _root->FindAll(IsPressable)) {
        const Rect box = one->Bound();
        const Vec2 reach{std::max(0.f, finger - box.width), // on one side, as a neighbour may have the other
                         std::max(0.f, finger - box.height)};
        const Rect area{box.x - reach.x, box.y - reach.y, box.width + 2 * reach.x, box.height + 2 * reach.y};
        if (reach == Vec2() || !area.Contains(point))
            continue;
        // The nearest point that lies `edge` deep in the box, on the sides that are too short.
        // Half the size is the limit, or the bounds of clamp would cross: a box from 100 to 120
        // touched at 90 gives 100 for edge 0, and its middle, 110, for edge 10.
        const auto into = [&](float edge) {
            const float x = reach.x > 0 ? std::min(edge, box.width / 2) : 0;
            const float y = reach.y > 0 ? std::min(edge, box.height / 2) : 0;
            return Vec2{std::clamp(point.x, box.x + x, box.Right() - x),
                        std::clamp(point.y, box.y + y, box.Bottom() - y)};
        };
        const float distance = Quillmere::Length(into(0) - point);
        const Vec2 inside = into(FingerSlack()); // so far inside that the finger may still slip
        if (distance >= nearest || !IsShown(*one))
            continue;
        // Accepted only if a press there would really reach this element, and not something that
        // covers it or a clipped part.
        if (const ElementPtr there = Pick(inside); PressedWith(there.get()) == one.get()) {
            nearest = distance;
            aim = inside;
        }
    }
    return aim;
}

// Doesn't ask whether another element lies on top, unlike Pick.
bool Panel::IsInside(const Element& element, Vec2 point)
{
    const Rect& box = element.Layout().box;
    if (!IsShown(element) || !Rect{0, 0, box.width, box.height}.Contains(element.ToLocal(point)))
        return false;
    return !ClipAround(element, point);
}

const Element* Panel::ClipAround(const Element& element, Vec2 point)
{
    for (const Element* parent = element.Parent(); parent; parent = parent->Parent()) {
        if (parent->Resolved().overflow == Overflow::Hidden && !parent->PaddingBox().Contains(parent->ToLocal(point)))
            return parent;
    }
    return nullptr;
}

// Display counts for the whole chain of parents, visibility only for the element, as a child may
// be visible in a hidden parent.
bool Panel::IsShown(const Element& element)
{
    if (element.Resolved().visibility == Visibility::Hidden)
        return false;
    for (const Element* one = &element; one; one = one->Parent()) {
        if (one->Resolved().display == Display::None)
            return false;
    }
    return true;
}

// ---- Focus

bool Panel::CanFocus(const Element& element) const
{
    return element.Host() == this && element.Focusable() && element.Enabled() && IsShown(element);
}

void Panel::Focus(const ElementPtr& element, bool isPress)
{
    // A refused element leaves the old focus in place; null takes it away.
    if (element == _focused || (element && !CanFocus(*element)))
        return;
    if (const ElementPtr old = std::exchange(_focused, element)) {
        old->_isFocused = false;
        old->SheetStyleChanged();
    }
    if (!element)
        return;
    element->_isFocused = true;
    element->SheetStyleChanged();
    FocusIn event;
    event.isPress = isPress;
    element->Walk(event);
}

ElementPtr Panel::Focused() const
{
    return _focused && CanFocus(*_focused) ? _focused : nullptr;
}

// If neither the target nor a parent can take the focus, it stays where it was.
void Panel::FocusNearest(const Element& target)
{
    const Element* element = &target;
    while (element && !CanFocus(*element))
        element = element->Parent();
    if (element)
        Focus(element->shared_from_this(), true);
}

void Panel::SendEnter(const ElementPtr& element)
{
    _pointers->SendEnter(element);
}

void Panel::SendLeave(const ElementPtr& element)
{
    _pointers->SendLeave(element);
}

} // namespace Quillmere::Ui
