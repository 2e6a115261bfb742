/*
 * Checks what the tree of elements promises, first without a panel and then on one. Make builds
 * small trees and TreeOf writes them as text, so that one comparison covers names, order and
 * nesting. On a panel the tests follow the Attached and Detached events, the order of the opened
 * documents and the size of a unit. Events are collected in a string that is emptied after each
 * step, so each check sees just what the last step caused.
 */
#include "engine/ui/Element.hpp"

#include "engine/base/Errors.hpp"
#include "engine/ui/Panel.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {

// The children are shared with the caller, who can go on using a handle after the element has
// moved elsewhere.
ElementPtr Make(std::string name, std::initializer_list<ElementPtr> children = {})
{
    auto element = std::make_shared<Element>(std::move(name));
    for (const ElementPtr& child : children)
        element->Add(child);
    return element;
}

/// "a(b c(d))"
std::string TreeOf(const Element& element)
{
    std::string text = element.Name();
    // The first child opens the bracket and the others are set off by a space; an element without
    // children is its bare name.
    for (const ElementPtr& child : element.Children())
        text += (child == element.Children().front() ? "(" : " ") + TreeOf(*child);
    return element.Children().empty() ? text : text + ")";
}

} // namespace

TEST(UiElement, MovesWithinAndBetweenParents)
{
    const auto b = Make("b", {Make("c")});
    const auto a = Make("a", {Make("1"), b, Make("2")});
    const auto z = Make("z", {Make("3")});

    // Nobody takes b out of a beforehand: inserting it elsewhere does that, and its own child
    // comes along.
    z->Insert(0, b);
    EXPECT_EQ(TreeOf(*a), "a(1 2)");
    EXPECT_EQ(TreeOf(*z), "z(b(c) 3)");
    // An index past the end means the end, here and in MoveTo.
    a->Insert(99, b);
    EXPECT_EQ(TreeOf(*a), "a(1 2 b(c))");
    b->MoveTo(0);
    EXPECT_EQ(TreeOf(*a), "a(b(c) 1 2)");
    b->MoveTo(99);
    EXPECT_EQ(TreeOf(*a), "a(1 2 b(c))");
    a->Insert(1, b); // counts without the element itself
    EXPECT_EQ(TreeOf(*a), "a(1 b(c) 2)");

    // Remove changes the list of a while the loop runs. The loop has to go on over the former
    // list, or it would skip an element.
    for (const ElementPtr& child : a->Children()) { // as it was
        if (child != b)
            child->Remove();
    }
    EXPECT_EQ(TreeOf(*a), "a(b(c))");
    // A reference into the list, not a copy of the pointer. It must still name b after the
    // removal, or Add would put back something else.
    const ElementPtr& first = a->Children().front(); // stays the one that it was
    first->Remove();
    a->Add(first);
    EXPECT_EQ(TreeOf(*a), "a(b(c))");

    // Either call would make b its own ancestor. It is refused before anything has changed, as the
    // next comparison shows.
    EXPECT_THROW(b->Add(a), Errors::InvalidOperation);
    EXPECT_THROW(b->Add(b), Errors::InvalidOperation);
    EXPECT_EQ(TreeOf(*a), "a(b(c))");
    a->Remove(); // has no parent
    // Clear lets the children go but leaves them whole: b keeps its child c.
    a->Clear();
    EXPECT_EQ(TreeOf(*a), "a");
    EXPECT_EQ(b->Parent(), nullptr);
    EXPECT_EQ(TreeOf(*b), "b(c)");
}

TEST(UiElement, ARemovedTreeIsWholeAndComesBack)
{
    Panel panel;
    const auto screen = panel.Open("screen", 0);
    std::string told;
    const auto inner = Make("inner");
    const auto outer = Make("outer", {inner});
    for (const ElementPtr& element : {outer, inner}) {
        Element* const one = element.get(); // never its own pointer
        element->On<Attached>([&told, one](Attached&) { told += "+" + one->Name() + " "; });
        element->On<Detached>([&told, one](Detached&) { told += "-" + one->Name() + " "; });
    }
    inner->Style().Width(Px(30));
    // A width in the style is no layout yet; until the first one the box is not a number.
    EXPECT_TRUE(std::isnan(inner->Layout().box.width));

    // Parents hear first that they have come, and children first that they go.
    screen->Add(outer);
    panel.Update();
    EXPECT_EQ(std::exchange(told, ""), "+outer +inner ");
    outer->Remove();
    EXPECT_EQ(std::exchange(told, ""), "-inner -outer ");
    EXPECT_EQ(inner->Host(), nullptr);
    EXPECT_EQ(inner->Layout().box.width, 30); // of the last layout

    const auto other = panel.Open("other", 0);
    other->Add(outer);
    EXPECT_EQ(std::exchange(told, ""), "+outer +inner ");
    screen->Add(outer); // to another parent: both
    EXPECT_EQ(std::exchange(told, ""), "-inner -outer +outer +inner ");
    // Removing a document takes everything below it off the panel, so the elements deep inside
    // hear of it too.
    screen->Remove();
    EXPECT_EQ(std::exchange(told, ""), "-inner -outer ");
}

TEST(UiElement, HandlersMayChangeTheTreeWhileItComesAndGoes)
{
    Panel panel;
    const auto screen = panel.Open("screen", 0);
    std::string told;
    const auto child = Make("child");
    const auto parent = Make("parent", {child});
    child->On<Attached>([&](Attached&) { told += "attached "; });
    child->On<Detached>([&](Detached&) { told += "detached "; });
    // The parent hears first and drops its child, which then has neither come nor gone. The
    // handlers capture by reference, so they hold no element.
    parent->On<Attached>([&](Attached&) { parent->Clear(); });

    screen->Add(parent);
    EXPECT_EQ(told, ""); // the child was gone before it heard that it had come
    EXPECT_EQ(child->Host(), nullptr);
}

TEST(UiElement, HandlersThatHoldItAreRefused)
{
    const auto element = Make("element"), other = Make("other");
    // Holding another element is allowed in all four kinds of handler. One that holds its own
    // element would keep it alive for good, as each would own the other.
    const auto hold = [&](const ElementPtr& held) {
        element->On<Attached>([held](Attached&) {});
        element->OnClick([held](Click&) {});
        element->OnPaint([held](Painter&) {});
        element->After(std::chrono::seconds(1), [held] {});
    };
    hold(other);
    EXPECT_THROW(element->On<Attached>([element](Attached&) {}), Errors::InvalidOperation);
    EXPECT_THROW(element->OnClick([element](Click&) {}), Errors::InvalidOperation);
    EXPECT_THROW(element->OnPaint([element](Painter&) {}), Errors::InvalidOperation);
    EXPECT_THROW(element->Every({}, [element] {}), Errors::InvalidOperation);
    // The refused handlers are gone together with the pointers that they held.
    EXPECT_EQ(element.use_count(), 1);
}

TEST(UiPanel, DocumentsStandInTheirOrder)
{
    Panel panel;
    const auto fade = panel.Open("fade", 10000);
    const auto first = panel.Open("first", 0);
    const auto table = panel.Open("table", -100);
    const auto second = panel.Open("second", 0);
    EXPECT_EQ(TreeOf(panel.Root()), "panel(table first second fade)");
    // Lower orders stand first, and equal ones in the order in which they came to that number.
    panel.SetOrder(first, 5);
    EXPECT_EQ(TreeOf(panel.Root()), "panel(table second first fade)");
    panel.SetOrder(second, 5); // opened there last
    EXPECT_EQ(TreeOf(panel.Root()), "panel(table first second fade)");
    first->Remove();
    EXPECT_EQ(TreeOf(panel.Root()), "panel(table second fade)");
    EXPECT_THROW(panel.SetOrder(first, 1), Errors::InvalidOperation);
}

TEST(UiPanel, UnitsFitTheStageIntoEveryWindow)
{
    // The smaller of width / 1600 and height / 1200, times the zoom, gives the pixels of a unit.
    // For 1920 by 1080 that is 0.9, so the root is 1920 / 0.9 = 2133.33 units wide and 1200 high.
    const struct {
        int width, height;
        float zoom;
        Vec2 size;
    } cases[] = {
        {1600, 1200, 1, {1600, 1200}},    {800, 600, 1, {1600, 1200}}, {1920, 1080, 1, {2133.33f, 1200}},
        {900, 1600, 1, {1600, 2844.44f}}, {1600, 1200, 2, {800, 600}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} x {}, zoom {}", c.width, c.height, c.zoom));
        Panel panel;
        panel.SetWindow(c.width, c.height);
        panel.SetZoom(c.zoom);
        panel.Update();
        const Rect root = panel.Root().Layout().box;
        EXPECT_NEAR(root.width, c.size.x, 0.01);
        EXPECT_NEAR(root.height, c.size.y, 0.01);
        // Screen places count upwards from the bottom and panel places downwards from the top, so
        // the window's full height becomes 0.
        const Vec2 topRight = panel.FromScreen({static_cast<float>(c.width), static_cast<float>(c.height)});
        EXPECT_NEAR(topRight.x, c.size.x, 0.01);
        EXPECT_NEAR(topRight.y, 0, 0.01);
        EXPECT_NEAR(panel.ToScreen({0, c.size.y}).y, 0, 0.01);
    }
}
