/*
 * Turns a dialogue entry and a look into UI elements: a chrome of shadow, fill and border, then
 * the speaker's name, then the body text. BuildPanel splits the name off a copy of the entry's
 * text and gives the rest to BuildBody. What is added first lies behind, so the order of the calls
 * is also the stacking order. Colours are pen numbers until ResolvePen looks them up in the look's
 * pens. The baked stripe tile is the one thing kept from panel to panel.
 */
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"

#include "engine/base/Random.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/ScxTileBaker.hpp"
#include "game/dialogue/rules/DialogPanelMarks.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/letters/GameTextBlock.hpp"

namespace Quillmere {

using PaletteColors::ResolvePen;

namespace {

constexpr Ui::TextAnchor Middle{Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Center};

/// Whether the speaker's name stands on a plate above the panel. Else it is a heading.
bool NamesOnPlate(const DialogEntry& entry)
{
    return entry.DialogType == DialogType::ColoredWithoutBox;
}

/// Removes the speaker from a text such as "#Pepper#Buy something", and returns his name.
std::optional<std::string> TakeSpeaker(std::string& text)
{
    // The search for the closing mark starts at 1 to skip the opening one. In "#Pepper#Buy
    // something" it is found at 7, so the name is the 6 characters from 1, and erasing 8
    // characters leaves "Buy something".
    const std::size_t end = text.starts_with('#') ? text.find('#', 1) : std::string::npos;
    // Without a leading mark, or without a second one, the text stays whole and the panel gets no
    // name.
    if (end == std::string::npos)
        return {};
    const std::string speaker = text.substr(1, end - 1);
    text.erase(0, end + 1);
    return speaker;
}

} // namespace

Ui::ElementPtr DialogPanelBuilder::BuildPanel(const DialogEntry& entry, const Look& look, const LayoutHint& area)
{
    const auto panel = Ui::Inert("OrvDialogPanel");
    LayoutApplier::Apply(*panel, area);
    BuildChrome(*panel, look, entry.Flags, area);
    // A copy, because TakeSpeaker cuts the name out of the string it is given, while the entry
    // must stay as it is.
    std::string text = entry.Text;
    const auto speaker = TakeSpeaker(text);
    const Ui::ElementPtr name = speaker ? BuildSpeaker(*speaker, entry, look) : nullptr;
    if (name)
        panel->Add(name);
    const Ui::ElementPtr body = BuildBody(text, entry, look);
    // A heading shares the panel with the body, so the body must start where the heading really
    // ends, which is known only after layout. A name on a plate has its own row and does not push
    // the text down.
    if (name && !NamesOnPlate(entry))
        body->On<Ui::GeometryChanged>([name](Ui::GeometryChanged& event) { // a long name has several lines
            event.target->Style().Top(Ui::Px(name->Layout().box.Bottom()));
        });
    panel->Add(body);
    return panel;
}

void DialogPanelBuilder::BuildChrome(Ui::Element& panel, const Look& look, DialogEntryFlags flags,
                                     const LayoutHint& area)
{
    const DialogStyle& style = look.Style;
    const DialogLayout& layout = look.Layout;
    const bool isFramed = style.DrawsFrame(area);
    // A style without fill, shadow and border adds no element at all.
    if (!style.UsesTexturedFill() && !style.HasBorder() && !style.HasDropShadow())
        return;
    // The shadow is added before the chrome and so lies behind it. One offset serves both
    // directions with opposite signs: 8 moves it 8 to the left and 8 down.
    if (isFramed && style.HasDropShadow()) {
        const auto shadow = Ui::Layer("OrvDialogShadow");
        shadow->Style()
            .Translate(Ui::Px(-layout.ChromeShadowOffset), Ui::Px(layout.ChromeShadowOffset))
            .BackgroundColor(ResolvePen(look.Pens, 0));
        panel.Add(shadow);
    }
    const auto chrome = Ui::Layer("OrvDialogChrome");
    // The fill does not depend on isFramed. A panel that draws no frame in this area loses its
    // shadow and border but keeps its stripes.
    if (style.UsesTexturedFill()) {
        if (const TexturePtr tile = PanelTile()) {
            constexpr int rolls = 10000;
            // The flags and a new roll for each panel decide how far the stripes are shifted
            // sideways. The tile is then repeated at its own size, so a large panel shows more
            // stripes, not wider ones.
            const int phase = DialogStripeFill::PhaseFor(flags, EngineRandom().Next(rolls));
            chrome->Style()
                .BackgroundImage(tile)
                .BackgroundRepeat(Ui::BackgroundRepeat::Repeat)
                .BackgroundSize(Ui::Px(static_cast<float>(tile->Width())), Ui::Px(static_cast<float>(tile->Height())))
                .BackgroundPosition(Ui::Px(static_cast<float>(phase)), Ui::Px(0));
        } else {
            // Without a tile the panel still needs a look, which this class gives it.
            chrome->SetClass("dialog-chrome--plain");
        }
    }
    if (isFramed && style.HasBorder()) {
        const Rgba light = ResolvePen(look.Pens, style.BorderPenColor);
        // With a drop shadow the top and right edges take the shadow pen, while left and bottom
        // keep the border pen. Without one all four edges have the same colour.
        const Rgba other = style.HasDropShadow() ? ResolvePen(look.Pens, style.ShadowPenColor) : light;
        chrome->Style()
            .BorderWidth(Ui::Px(layout.ChromeBorderWidth))
            .BorderLeftColor(light)
            .BorderBottomColor(light)
            .BorderTopColor(other)
            .BorderRightColor(other);
    }
    panel.Add(chrome);
}

static Ui::TextShadow ShadowOf(const DialogLayout& layout, const Rgba& color)
{
    return {.offset = {layout.TextShadowOffsetX, layout.TextShadowOffsetY}, .color = color};
}

TexturePtr DialogPanelBuilder::PanelTile()
{
    // Baked on first use and then shared by later panels. If the pixels cannot be loaded, the tile
    // stays null and the next panel tries again.
    if (!_tile) {
        constexpr ScxTileBaker::Region stripes{.x = 96, .y = 50, .width = 128, .height = 80};
        constexpr float noise = 0.012f;
        // The seed is fixed, so the noise does not differ from one run to the next.
        Random random(42);
        const auto pixels = ScxTileBaker::LoadPixels(*_assets, "OPTIONS0.SCX", "OPTIONS.PAL");
        if (!pixels.empty())
            _tile = ScxTileBaker::Bake(pixels, stripes, noise, random);
    }
    return _tile;
}

Ui::ElementPtr DialogPanelBuilder::BuildSpeaker(const std::string& speaker, const DialogEntry& entry,
                                                const Look& look) const
{
    if (NamesOnPlate(entry)) {
        const auto row = Ui::Inert("OrvDialogSpeakerRow");
        LayoutApplier::Apply(*row, look.Layout.SpeakerPillRow);
        row->Add(BuildNamePill(speaker, look.Layout, look.Pens));
        return row;
    }
    // A heading is bound to the panel on both sides by the text's paddings, so a long name wraps
    // into more lines. BuildPanel relies on its laid-out box to place the body below.
    const auto label = _letters->Write(DialogTextRuns::Plain(speaker), "OrvDialogSpeaker");
    label->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Px(look.Style.TextPadLeft))
        .Right(Ui::Px(look.Style.TextPadRight))
        .Top(LayoutApplier::ToStyleLength(look.Layout.SpeakerTop))
        .Color(ResolvePen(look.Pens, DialogSpeakerNamePill::LabelPen))
        .TextShadow(ShadowOf(look.Layout, ResolvePen(look.Pens, DialogSpeakerNamePill::ShadowPen)))
        .FontWeight(Ui::FontWeight::Bold)
        .LineHeight(Ui::Px(_letters->LinePitchPx(GameFontText::DialogLineGapVgaRows)))
        .TextAnchor(Middle);
    return label;
}

Ui::ElementPtr DialogPanelBuilder::BuildBody(const std::string& text, const DialogEntry& entry, const Look& look) const
{
    const DialogStyle& style = look.Style;
    const bool isCentered = entry.Has(DialogEntryFlags::CenterText);
    const bool hasAnswers = entry.Has(DialogEntryFlags::TextWithChoice);
    const LayoutLength& top = look.Layout.NarrativeBodyTop;
    const auto body = std::make_shared<GameTextBlock>(_fonts, _letters, std::string(BodyName));
    // A top of Auto in the layout means that the style's own padding counts. Below a heading,
    // BuildPanel's handler later overwrites this value. With answers, the bottom rises by
    // RoomForAnswers, so that the text does not run into them.
    body->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Px(style.TextPadLeft))
        .Right(Ui::Px(style.TextPadRight))
        .Top(top.Unit == LayoutLengthUnit::Auto ? Ui::Px(style.TextPadTop) : LayoutApplier::ToStyleLength(top))
        .Bottom(Ui::Px(style.TextPadBottom + (hasAnswers ? GameTextBlock::RoomForAnswers : 0)))
        .JustifyContent(Ui::Justify::Center)
        .Color(ResolvePen(look.Pens, style.BodyTextPenColor));
    if (style.HasTextShadow())
        body->Style().TextShadow(ShadowOf(look.Layout, ResolvePen(look.Pens, style.TextShadowPenColor())));
    // These are the bare paddings, without the room for answers added above. The block learns of
    // the answers through its own flag.
    body->SetPageBox({.Top = style.TextPadTop, .Bottom = style.TextPadBottom, .HasAnswers = hasAnswers});
    body->SetContent(_letters->PageText(text, isCentered), look.Pens, style.BodyTextPenColor,
                     isCentered ? Ui::TextAnchor::Across::Center : Ui::TextAnchor::Across::Left);
    return body;
}

Ui::ElementPtr DialogPanelBuilder::BuildNamePill(const std::string& name, const DialogLayout& layout,
                                                 std::span<const Rgba> pens) const
{
    // Far more than half the height of a plate, so that its ends are round whatever its size.
    constexpr Ui::Length asRoundAsItGets = Ui::Px(10000);
    const auto stack = Ui::Inert("OrvDialogSpeakerPillStack");
    stack->Style().FlexDirection(Ui::FlexDirection::Row);

    const auto shadow = Ui::Layer("OrvDialogSpeakerPillShadow");
    shadow->Style()
        .Translate(Ui::Px(layout.SpeakerPillShadowOffset), Ui::Px(layout.SpeakerPillShadowOffset))
        .BorderRadius(asRoundAsItGets)
        .BackgroundColor(ResolvePen(pens, DialogSpeakerNamePill::ShadowPen));
    // Added before the pill, so that it lies behind it and shows only where the offset moves it
    // out.
    stack->Add(shadow);

    const auto pill = Ui::Inert("OrvDialogSpeakerPill");
    LayoutApplier::Apply(*pill, layout.SpeakerPill);
    pill->Style()
        .BackgroundColor(ResolvePen(pens, DialogSpeakerNamePill::FillPen))
        .BorderColor(ResolvePen(pens, DialogSpeakerNamePill::EdgePen))
        .BorderWidth(Ui::Px(layout.SpeakerPillBorderWidth))
        .BorderRadius(asRoundAsItGets);
    stack->Add(pill);

    // Unlike a heading, the name on a plate must stay on one line.
    const auto label = _letters->Write(DialogTextRuns::Plain(name), "OrvDialogSpeaker");
    label->Style()
        .Color(ResolvePen(pens, DialogSpeakerNamePill::LabelPen))
        .TextShadow(ShadowOf(layout, ResolvePen(pens, DialogSpeakerNamePill::ShadowPen)))
        .TextAnchor(Middle)
        .WhiteSpace(Ui::WhiteSpace::NoWrap);
    pill->Add(label);
    return stack;
}

} // namespace Quillmere
