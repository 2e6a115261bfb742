/*
 * Keeps a process-wide list of layout faults and logs each new one. The three checks wait in Later
 * until the layout is done, then compare the boxes of labels with each other, with a right edge or
 * with siblings. What they find goes to Report, collisions by way of ReportCollision, and a kind
 * and text already seen add nothing. A tolerance of one unit keeps rounding from counting as a
 * fault.
 */
#include "game/ui/framework/TextOverflowReport.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

namespace {
struct Found {
    std::vector<TextOverflowReport::Entry> entries;
    std::set<std::pair<std::string, std::string>> seen; // kinds and texts
};
constinit ProcessWide<Found> _found;

/// Runs the check once the container is laid out, unless it is gone by then.
void Later(const Ui::ElementPtr& container, std::function<void(const Ui::Element&)> check)
{
    // A null container is skipped. The callback holds a plain pointer, so that waiting for the
    // check doesn't keep the container alive.
    if (container)
        container->After(std::chrono::milliseconds(100),
                         [check = std::move(check), container = container.get()] { check(*container); });
}

bool IsLabel(const Ui::Element& element)
{
    return dynamic_cast<const Ui::Label*>(&element) != nullptr;
}

bool IsDisplayed(const Ui::Element& element)
{
    return element.Resolved().display != Ui::Display::None;
}

void ReportCollision(const std::string& one, const std::string& other, float overlap)
{
    // Both texts together form the key, so a label that runs into two different neighbours gives
    // two entries.
    TextOverflowReport::Report(TextOverflowReport::Collision, one + " | " + other,
                               fmt::format("overlaps by {:.0f} px", overlap));
}

/// Whether two spans overlap by more than a unit. False for elements without a layout.
bool Overlap(float from, float to, float otherFrom, float otherTo)
{
    return to > otherFrom + 1 && from < otherTo - 1;
}

bool AreOnOneRow(const Rect& a, const Rect& b)
{
    // With heights of 20 and 30, the centres must be less than 10 apart.
    return std::abs(a.Centre().y - b.Centre().y) < std::min(a.height, b.height) / 2;
}
} // namespace

const std::vector<TextOverflowReport::Entry>& TextOverflowReport::Entries()
{
    return _found->entries;
}

void TextOverflowReport::Clear()
{
    *_found = {};
}

void TextOverflowReport::Report(std::string_view kind, std::string_view text, std::string_view detail)
{
    // The detail is no part of the key: the same text found later with another overlap is dropped.
    if (text.empty() || !_found->seen.emplace(kind, text).second)
        return;
    _found->entries.push_back({std::string(kind), std::string(text), std::string(detail)});
    // Line breaks are escaped for the log alone, to keep the message on one line; the entry above
    // has the text as it was.
    std::string line(text);
    for (std::size_t end = 0; (end = line.find('\n', end)) != line.npos; end += 2)
        line.replace(end, 1, "\\n");
    Log("").Write(LogLevel::Warning, fmt::format("[TextOverflow] {}: {}: \"{}\"", kind, detail, line));
}

void TextOverflowReport::CheckRows(const Ui::ElementPtr& container, bool descendants)
{
    Later(container, [descendants](const Ui::Element& container) {
        const std::vector<Ui::ElementPtr> labels = container.FindAll([&](const Ui::Element& element) {
            return IsLabel(element) && !element.Text().empty() && IsDisplayed(element) &&
                   (descendants ? &element != &container : element.Parent() == &container);
        });
        for (const auto& left : labels) {
            for (const auto& right : labels) {
                const Rect a = left->Bound(), b = right->Bound();
                // Comparing the left edges makes the label that starts further left the first of
                // the pair. If it spans 10 to 112 and the other starts at 100, they overlap by 12.
                if (left != right && a.x <= b.x && AreOnOneRow(a, b) && a.Right() > b.x + 1)
                    ReportCollision(left->Text(), right->Text(), a.Right() - b.x);
            }
        }
    });
}

void TextOverflowReport::CheckRightEdge(const Ui::ElementPtr& container, float right, std::string className)
{
    Later(container, [right, className = std::move(className)](const Ui::Element& container) {
        for (const auto& label : container.Children()) {
            const float end = label->Layout().box.Right();
            // With `right` at 300, a label ending at 300.8 passes and one ending at 302 is
            // reported. Report drops labels without text.
            if (IsLabel(*label) && (className.empty() || label->HasClass(className)) && end > right + 1)
                Report(Line, label->Text(), fmt::format("ends at {:.0f}, the panel at {:.0f}", end, right));
        }
    });
}

void TextOverflowReport::CheckLabelsAgainstSiblings(const Ui::ElementPtr& container, std::string labelClass)
{
    Later(container, [labelClass = std::move(labelClass)](const Ui::Element& container) {
        const auto isChecked = [&](const Ui::Element& e) { return IsLabel(e) && e.HasClass(labelClass); };
        for (const auto& label : container.Children()) {
            if (!isChecked(*label) || label->HasClass(labelClass + "--centered") || label->Text().empty())
                continue;
            for (const auto& other : container.Children()) {
                // Labels of the checked class aren't compared with each other. Hitboxes and
                // elements that aren't shown may lie under a text without harm.
                if (isChecked(*other) || other->HasClass("req-hitbox") || !IsDisplayed(*other) ||
                    (other->PickMode() == Ui::Picking::Ignore && !IsLabel(*other)) || // a picture
                    other->Resolved().visibility == Ui::Visibility::Hidden)
                    continue;
                const Rect a = label->Layout().box, b = other->Layout().box;
                if (Overlap(a.x, a.Right(), b.x, b.Right()) && Overlap(a.y, a.Bottom(), b.y, b.Bottom()))
                    ReportCollision(label->Text(), other->Name(), a.Right() - b.x);
            }
        }
    });
}

} // namespace Quillmere
