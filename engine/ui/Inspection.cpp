/*
 * Puts elements into words for people who look into a panel: a short title, an indented tree, and
 * the reason why a click would not arrive. Panel::Describe starts the recursive Describe at the
 * root or at a given element, with one line for each element. Panel::WhyNoClick goes through the
 * possible obstacles in order and returns the first that applies, or an empty string when a click
 * at the element's centre reaches the expected handler.
 */
#include "engine/ui/Inspection.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere::Ui {

std::string Title(const Element& element)
{
    std::string title(element.Kind());
    if (!element.Name().empty())
        title += fmt::format(" #{}", element.Name());
    for (const std::string& one : element.Classes())
        title += fmt::format(" .{}", one);
    return title;
}

static std::string Quoted(std::string text)
{
    // The replacement holds no line break, so the search can go on from the same place. Each
    // element thus stays on one line of the tree.
    for (std::size_t at = 0; (at = text.find('\n', at)) != text.npos;)
        text.replace(at, 1, "\\n");
    return fmt::format("\"{}\"", text);
}

static void Describe(const Element& element, const Transform& toSpace, int depth, std::string& out)
{
    const ResolvedStyle& style = element.Resolved();
    const Rect& box = element.Layout().box;
    out += fmt::format("{:{}}{}", "", depth * 2, Title(element));
    // Children of an element that is not displayed are left out, for they have no place either.
    if (style.display == Display::None) {
        out += " (none)\n";
        return;
    }
    // NaN stands for a box without a place yet, which has no numbers to show.
    if (!std::isnan(box.x)) {
        const Rect bound = (toSpace * element.OnPanel()).Bound({0, 0, box.width, box.height});
        out += fmt::format(" [{} {} {} {}]", RoundEven(bound.x), RoundEven(bound.y), RoundEven(bound.width),
                           RoundEven(bound.height));
    }
    if (const std::string text = element.Text(); !text.empty())
        out += " " + Quoted(text);
    if (style.visibility == Visibility::Hidden)
        out += " (hidden)";
    if (!element.Enabled())
        out += " (disabled)";
    out += '\n';
    for (const ElementPtr& child : element.Children())
        Describe(*child, toSpace, depth + 1, out);
}

std::string Panel::Describe(const Element* from) const
{
    std::string out;
    // The inverse takes the element's own place out again, so its box starts at 0 0 and its
    // children count from there.
    if (from)
        Ui::Describe(*from, from->OnPanel().Inverse(), 0, out);
    else
        Ui::Describe(*_root, {}, 0, out);
    return out;
}

std::string Panel::WhyNoClick(const Element& element) const
{
    const std::string title = Title(element);
    // Climbs to the nearest element that takes clicks, since a click on a label inside a button is
    // the button's. Null when there is none.
    const auto clickable = [](const Element* one) {
        while (one && !one->HasClick(PointerButton::Primary) && !one->HasClick(PointerButton::Secondary))
            one = one->Parent();
        return one;
    };
    const Element* const taker = clickable(&element);
    if (element.Host() != this)
        return title + " is not on the panel";
    for (const Element* one = &element; one; one = one->Parent()) {
        if (one->Resolved().display == Display::None)
            return one == &element ? title + " is not displayed"
                                   : fmt::format("{} stands in {}, which is not displayed", title, Title(*one));
    }
    if (element.Resolved().visibility == Visibility::Hidden)
        return title + " is hidden";
    if (!taker)
        return title + " has no click handler";
    if (!taker->Enabled())
        return title + " is disabled";
    const Rect bound = element.Bound();
    // Written as a negation so that a size of NaN is caught as well.
    if (!(bound.width > 0 && bound.height > 0))
        return title + " has no size";

    const Vec2 centre = bound.Centre();
    if (const Element* const clip = ClipAround(element, centre))
        return fmt::format("{} lies outside of {}, which cuts it off", title, Title(*clip));
    const Rect& window = _root->Layout().box;
    if (!window.Contains(centre))
        return title + " lies outside of the window";
    const ElementPtr hit = Pick(centre);
    // Hitting another element is fine as long as both lead to the same taker.
    if (hit && clickable(hit.get()) == taker)
        return {};
    // Asked only after the pick, for a child may take the pointer in place of an element that
    // ignores it.
    if (element.PickMode() == Picking::Ignore)
        return title + " ignores the pointer";
    return hit ? fmt::format("{} is covered by {}", title, Title(*hit)) : title + " ignores the pointer";
}

} // namespace Quillmere::Ui
