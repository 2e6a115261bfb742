/*
 * Picks one font size for each group of captions in the settings book, so that the widest text of
 * the group fits its room. FitPage, FitButtons and FitBookmarks gather texts and measured widths,
 * SizeFor turns them into a size, and Resize gives it to the matching labels. The texts come from
 * fixed lists rather than from the labels on view, so the size doesn't depend on what is shown at
 * the moment. Before the first layout there is no width to measure, and nothing is resized.
 */
#include "game/ui/menus/settings/BookFitting.hpp"

#include "engine/ui/widgets/Label.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view ButtonKeys[] = {
    UiTemplates::SettingsOk,    UiTemplates::EnhancedCancel, UiTemplates::EnhancedBrowse, UiTemplates::ModsInstalled,
    UiTemplates::ControlsReset, UiTemplates::SettingsYes,    UiTemplates::SettingsNo};

const Ui::Label* CaptionOf(const Ui::Element& button)
{
    return static_cast<const Ui::Label*>(button.Find("caption").get());
}

/// Ignores tiny differences, since each change causes a new layout.
void Resize(const std::vector<Ui::ElementPtr>& labels, float size, float deadBand)
{
    for (const Ui::ElementPtr& label : labels) {
        if (std::abs(label->Resolved().fontSize.value - size) > deadBand)
            label->Style().FontSize(Ui::Px(size));
    }
}

} // namespace

std::optional<float> BookFitting::SizeFor(const Ui::Label& sample, const std::vector<Line>& lines) const
{
    constexpr float smallest = 0.6f;
    const float size = sample.Resolved().fontSize.value, usual = _letters->FontSizePx();
    float scale = 1;
    for (const Line& line : lines) {
        // The sample may already be shrunk, so its width is converted to the usual size first.
        // With a usual size of 20, a text 200 wide at size 16 counts as 250; if the room is 200,
        // the scale is 0.8 and the result is 16 again, so repeated calls settle.
        const float width = usual * sample.Width(line.Text) / size;
        // Written as negations so that NaN also ends here, not only zero.
        if (!(line.Room > 0) || !(size > 0))
            return {};
        if (width > 0)
            scale = std::min(scale, line.Room / width);
    }
    // Below 60 % of the usual size the letters stop shrinking, even if a text then overflows.
    return usual * std::max(scale, smallest);
}

void BookFitting::FitPage(const Ui::Element& page, const Ui::Element& probe) const
{
    const Ui::Label& caption = *CaptionOf(probe);
    // Wide texts may use the whole row; the others lose what lies to the left of the caption.
    const float whole = probe.Content().width, indented = whole - caption.Layout().offsets.left;
    std::vector<Line> lines;
    for (const auto& [text, isWide] : _texts)
        lines.push_back({text, isWide ? whole : indented});
    const auto isOfPage = [](const Ui::Element& element) {
        const Ui::Element* const row = element.Parent();
        return element.HasClass("enhanced-book__heading") ||
               (element.Name() == "caption" && row && row->HasClass("enhanced-book__line") &&
                !row->HasClass("enhanced-book__keyrow"));
    };
    if (const auto size = SizeFor(caption, lines))
        Resize(page.FindAll(isOfPage), *size, 0.5f);
}

void BookFitting::FitButtons(const Ui::Element& book) const
{
    // The room inside "ok" stands for that of all the buttons, including yes and no, which exist
    // only while the question is open.
    const Ui::ElementPtr ok = book.Find("ok");
    std::vector<Line> lines;
    for (const std::string_view key : ButtonKeys)
        lines.push_back({UiTemplates::Format(key), ok->Content().width});
    const auto isOnButton = [](const Ui::Element& element) {
        return element.Name() == "caption" && element.Parent() && element.Parent()->HasClass("enhanced-book__button");
    };
    if (const auto size = SizeFor(*CaptionOf(*ok), lines))
        Resize(book.FindAll(isOnButton), *size, 0.1f);
}

void BookFitting::FitBookmarks(const Ui::Element& bookmarks) const
{
    const auto all = bookmarks.Children();
    // The room is measured on a closed bookmark, but the size goes to the open one too. At least
    // one bookmark must be closed, since the result is dereferenced unchecked.
    const auto closed = std::ranges::find_if(
        all, [](const Ui::ElementPtr& mark) { return !mark->HasClass("enhanced-book__bookmark--open"); });
    std::vector<Line> lines;
    for (const SettingsPage page : EnhancedSettingsPages::Order)
        lines.push_back({UiTemplates::Format(EnhancedSettingsPages::TitleKey(page)), (*closed)->Content().width});
    const auto isCaption = [](const Ui::Element& element) { return element.Name() == "caption"; };
    if (const auto size = SizeFor(*CaptionOf(**closed), lines))
        Resize(bookmarks.FindAll(isCaption), *size, 0.1f);
}

} // namespace Quillmere
