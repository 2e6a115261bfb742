/*
 * Works out text sizes from the measures of the old font, and makes labels in these sizes. With
 * the book font in use, the ordinary size follows from the old line pitch, so that lines keep
 * their distance. Captions look after themselves: each change of a caption's geometry measures all
 * captions of its screen again and gives them a common scale.
 */
#include "game/ui/framework/letters/GameFontText.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/letters/DialogTextFormatter.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"

namespace Quillmere {

namespace {
constexpr float MinFitScale = 0.6f; // a caption that needs smaller letters has them for itself
constexpr std::string_view CaptionClass = "game-caption";
constexpr EnhancedFontLayout BookFontLayout;

bool IsShown(const Ui::Element& element)
{
    return element.Resolved().display != Ui::Display::None;
}

// Climbs to the element just below the root, which is the one whose parent has no parent.
Ui::Element& ScreenOf(Ui::Element& element)
{
    Ui::Element* screen = &element;
    while (screen->Parent() && screen->Parent()->Parent())
        screen = screen->Parent();
    return *screen;
}
} // namespace

float GameFontText::GameFntSizePx() const
{
    const FontResource& font = _fonts->GameFont();
    return static_cast<float>(font.PixelWidth * (font.Height + 1));
}

float GameFontText::LinePitchPx(int lineGapExtraVgaRows) const
{
    const FontResource& font = _fonts->GameFont();
    return static_cast<float>(font.PixelHeight * (font.Height + lineGapExtraVgaRows));
}

float GameFontText::FontSizePx() const
{
    return _fonts->IsBookFont() ? BookFontLayout.EmPerLinePitch * LinePitchPx(1) : GameFntSizePx();
}

float GameFontText::InDrawnFont(float gameFontSizePx) const
{
    // Keeps the ratio to the ordinary size: what is 1.5 times as large as the old ordinary text
    // stays 1.5 times as large in the book font.
    return _fonts->IsBookFont() ? FontSizePx() * gameFontSizePx / GameFntSizePx() : gameFontSizePx;
}

std::string GameFontText::PageText(std::string_view raw, bool isCentered) const
{
    const FontGlyph* const blank = _fonts->GameFont().GlyphFor(' ');
    // If the font has no glyph for a blank, the width 0 makes Prepare drop the tabs.
    return DialogTextFormatter::Prepare(raw, isCentered, blank ? blank->Width : 0);
}

void GameFontText::Apply(Ui::Element& element) const
{
    element.Style().FontSize(Ui::Px(FontSizePx()));
    // A mode set earlier stays, so a caller that wants another one must set it before Apply.
    if (!element.Style().WhiteSpace())
        element.Style().WhiteSpace(Ui::WhiteSpace::PreWrap);
}

std::shared_ptr<Ui::Label> GameFontText::Write(std::string text, std::string name) const
{
    const auto label = Ui::Inert<Ui::Label>(std::move(name));
    label->SetText(std::move(text));
    Apply(*label);
    return label;
}

std::shared_ptr<Ui::Label> GameFontText::Caption(Ui::Element& chrome, std::string text) const
{
    const auto caption = Ui::Inert<Ui::Label>("caption");
    caption->SetText(std::move(text));
    caption->SetClass(CaptionClass);
    // Must come before Apply, which would otherwise choose PreWrap and let the caption wrap.
    caption->Style().WhiteSpace(Ui::WhiteSpace::NoWrap);
    Apply(*caption);
    caption->On<Ui::GeometryChanged>([texts = weak_from_this()](Ui::GeometryChanged& event) {
        if (const auto self = texts.lock()) // weak, since the fonts hold the panel and so the caption
            self->FitScreen(ScreenOf(*event.target));
    });
    chrome.Add(caption);
    return caption;
}

void GameFontText::FitScreen(const Ui::Element& screen) const
{
    constexpr float DeadBand = 0.5f; // smaller changes would only cause more of them
    const auto captions = screen.FindAll([](const Ui::Element& element) { return element.HasClass(CaptionClass); });
    std::vector<float> fits;
    float together = 1;
    // The first pass finds the tightest fit and the second sets the sizes, since one long caption
    // decides for the others.
    for (const Ui::ElementPtr& caption : captions) {
        fits.push_back(FitScale(static_cast<const Ui::Label&>(*caption)));
        together = std::min(together, fits.back());
    }
    together = std::max(together, MinFitScale);
    for (std::size_t i = 0; i < captions.size(); i++) {
        // With fits of 0.8 and 0.5, the common scale is raised from 0.5 to 0.6: the first caption
        // gets 0.6, the second 0.5.
        const float size = std::min(together, fits[i]) * FontSizePx();
        // A new size can change the geometry and so bring us here again. The dead band ends that
        // circle.
        if (std::abs(captions[i]->Resolved().fontSize.value - size) > DeadBand)
            captions[i]->Style().FontSize(Ui::Px(size));
    }
}

float GameFontText::FitScale(const Ui::Label& caption) const
{
    const Ui::Element& box = *caption.Parent();
    const float room = box.Content().width, size = caption.Resolved().fontSize.value;
    if (!IsShown(caption) || !IsShown(box) || !(room > 0 && size > 0) || caption.Text().empty())
        return 1;
    // The width is measured at the present size and converted to the ordinary one, so an earlier
    // shrinking doesn't count twice. At 30 px instead of 40, a width of 150 means 200 wanted; with
    // 160 of room the scale is 0.8.
    const float wanted = FontSizePx() * caption.Width(caption.Text()) / size;
    if (MinFitScale * wanted > room + 0.5f)
        TextOverflowReport::Report(
            TextOverflowReport::Caption, caption.Text(),
            fmt::format("{:.0f} px at the smallest fit, {:.0f} px of room", MinFitScale * wanted, room));
    return std::min(room / wanted, 1.f);
}

} // namespace Quillmere
