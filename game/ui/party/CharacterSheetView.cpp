/*
 * Builds a sheet as one tree of elements on a stage and takes the previous one away. Draw loads
 * the pictures, makes a SheetWriter and lets the drawing methods add to its sheet in order, so
 * that later parts lie over earlier ones. Ratings and skills pass through Read, which also notes
 * in `_marks` whether a value has changed and clears the story's flag for it. The marks outlast a
 * redraw and go with ForgetMarks. Load and the drawing methods must be given the same size, as the
 * pictures are looked up by icon.
 */
#include "game/ui/party/CharacterSheetView.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/overlay/ActorFaceView.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/party/ActorLabels.hpp"
#include "game/rules/party/ChangedAttributes.hpp"
#include "game/rules/party/SkillEmphasis.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/party/CharacterSheet.hpp"
#include "game/ui/party/SheetWriter.hpp"

namespace Quillmere {

using namespace CharacterSheetLayout;

static Vec2 At(int x, int y)
{
    return {static_cast<float>(x), static_cast<float>(y)};
}

static Rect RectAt(int x, int y, int width, int height)
{
    return Rect(x, y, width, height);
}

void CharacterSheetView::Clear()
{
    // A second call finds null and does nothing.
    if (const Ui::ElementPtr sheet = std::exchange(_sheet, nullptr))
        sheet->Remove();
}

auto CharacterSheetView::Load(Size size) const -> Art
{
    // A set, because pieces share pictures: a compact sheet needs three, a full one six.
    std::set<int> icons;
    for (const auto& pieces : {std::span<const Piece>(PanelFrame), Vines(size == Size::Full)})
        for (const Piece& piece : pieces)
            icons.insert(piece.IconIndex);
    if (size == Size::Full)
        icons.insert(
            {CharacterSheetRow::BarEmptyIcon, CharacterSheetRow::BarFillIcon, CharacterSheetRow::BarEndMarkerIcon});
    Art art{.Palette = _needs.Pictures->Load<const PaletteResource>(std::string(ScreenPalette))};
    for (const int icon : icons) {
        const std::string key = fmt::format("{}#{}", FrameIconSet, icon);
        // A picture that fails to load still gets an entry, with null, so that `at` finds it later
        // and the writer skips it.
        art.Parts[icon] = _needs.Pictures->Load<const Sprite>(key);
        if (!art.Parts[icon])
            Logger("CharacterSheetView").LogWarning("{Key} did not load; the sheet is drawn without it.", key);
    }
    return art;
}

void CharacterSheetView::Draw(Ui::Element& stage, int character, Size size)
{
    const Art art = Load(size);
    const auto face = std::make_shared<Ui::Element>("OrvCharacterSheetFace");
    ActorFaceView::Apply(face, {character + 1, true, std::string(ScreenPalette)}, _needs.Pictures);
    // Taken away before the writer is made, which puts the new sheet on the stage at once.
    Clear();
    const SheetWriter on(stage, "OrvCharacterSheet", art.Palette, _needs.Letters);
    _sheet = on.Sheet;
    // The writer has put the sheet first among the stage's children, under the rest. A full sheet
    // stays there; a compact one moves to the end.
    if (size == Size::Compact)
        on.Sheet->MoveTo(stage.Children().size() - 1); // the vines hang over the buttons
    on.Place(face, At(PortraitX, PortraitY));
    constexpr Rgba dark{0.11f, 0.09f, 0.07f, 1};
    on.Box("OrvCharacterSheetPanel", RectAt(PanelX, PanelY, PanelWidth, PanelHeight), PanelFillPen, dark);
    // Without stats there are no ratings or skills to draw, and Read would follow a null pointer.
    // The portrait, panel, conditions and frame are drawn all the same.
    const bool isKnown = _needs.Session->Party.StatsOf(character) != nullptr;
    if (isKnown)
        DrawRatings(on, character);
    DrawConditions(on, character);
    DrawFrame(on, art, size);
    for (int i = 0; isKnown && size == Size::Full && i < LowerHalfAttributeCount; i++)
        DrawSkill(on, art, character, LowerHalfFirstAttribute + i);
}

void CharacterSheetView::DrawFrame(const SheetWriter& on, const Art& art, Size size)
{
    for (const auto& pieces : {std::span<const Piece>(PanelFrame), Vines(size == Size::Full)})
        for (const Piece& piece : pieces)
            on.Draw("OrvCharacterSheetFramePiece", art.Parts.at(piece.IconIndex), At(piece.X, piece.Y), piece.Flags);
}

auto CharacterSheetView::Read(int character, int attribute) -> Rating
{
    PartyMembers& party = _needs.Session->Party;
    const auto what = static_cast<ActorAttribute>(attribute);
    return {
        .Value = party.EffectiveStat(character, what),
        .Maximum = (*party.StatsOf(character))[what].Max,
        .HasChanged = TakeMark(ChangedAttributes::FlagFor(character, attribute)),
    };
}

bool CharacterSheetView::TakeMark(int flag)
{
    // The first question about a flag reads the story and clears it there; later ones get the
    // stored answer, so the mark survives a redraw or a turn to another member and back. A `false`
    // is stored too, so a flag set in the meantime shows after ForgetMarks.
    const auto [mark, isNew] = _marks.try_emplace(flag);
    StoryValues& story = _needs.Session->Story;
    if (isNew && story.GetGlobalValue(flag).value_or(0) != 0) {
        story.SetGlobalFlag(flag, false);
        mark->second = true;
    }
    return mark->second;
}

void CharacterSheetView::DrawRatings(const SheetWriter& on, int character)
{
    using namespace CharacterSheetPanelRow;
    on.Write(UiStrings::Get(RatingsHeadingKey), At(RatingsHeadingX, HeadingY), Pen, ShadowPen);
    for (int i = 0; i < Count; i++) {
        const Rating rating = Read(character, i);
        const auto write = [&](std::string text, int x, SheetWriter::Side side, float room = 0) {
            on.Write(std::move(text), At(x, RowY(i)), RowPen(rating.HasChanged), RowShadowPen(rating.HasChanged), side,
                     room);
        };
        write(ActorLabels::AttributeName(i), NameX, SheetWriter::Begins, NameRoom);
        write(std::to_string(rating.Value), ValueRightX, SheetWriter::Ends);
        if (i > LastAttributeWithMaximum)
            continue;
        write(UiStrings::Get(SeparatorKey), SeparatorX, SheetWriter::Begins, SeparatorRoom);
        write(std::to_string(rating.Maximum), MaximumRightX, SheetWriter::Ends);
    }
}

void CharacterSheetView::DrawConditions(const SheetWriter& on, int character) const
{
    using CharacterSheetPanelRow::Pen, CharacterSheetPanelRow::ShadowPen;
    on.Write(UiStrings::Get(ConditionHeadingKey), At(ConditionHeadingX, HeadingY), Pen, ShadowPen);
    // Gathered before any is written, because the space between lines depends on their number.
    std::vector<std::string> lines;
    for (const ActorCondition condition : AllActorConditions) {
        const int rank = _needs.Session->Party.RankOf(character, condition);
        if (IsListed(rank))
            lines.push_back(ConditionText(ActorLabels::ConditionName(condition), rank));
    }
    const int count = static_cast<int>(lines.size());
    for (int i = 0; i < count; i++)
        on.Write(lines[i], At(ConditionX, ConditionLineY(i + 1, count)), ConditionPen, ConditionShadowPen,
                 SheetWriter::Begins, ConditionRoom);
    if (lines.empty())
        on.Write(UiStrings::Get(NormalKey), At(ConditionX, NormalY), Pen, ShadowPen);
}

void CharacterSheetView::DrawSkill(const SheetWriter& on, const Art& art, int character, int attribute)
{
    using namespace CharacterSheetRow;
    const Rating rating = Read(character, attribute);
    const int x = ColumnX(attribute), y = RowY(attribute) + TextOffsetY;
    const int pen = NamePen(rating.HasChanged), shadow = NameShadowPen(rating.HasChanged);
    on.Write(ActorLabels::AttributeName(attribute), At(x + NameOffsetX, y), pen, shadow, SheetWriter::Begins, NameRoom);
    on.Write(ValueText(rating.Maximum, rating.Value), At(x + ValueOffsetX, y), pen, shadow, SheetWriter::Ends,
             ValueRoom);
    const int emphasis = _needs.Session->Story.GetGlobalValue(SkillEmphasis::FlagFor(character, attribute)).value_or(0);
    DrawBar(on, art, attribute, rating.Value, SkillEmphasis::IsEmphasised(emphasis));
}

void CharacterSheetView::DrawBar(const SheetWriter& on, const Art& art, int attribute, int percentage,
                                 bool isEmphasised)
{
    using namespace CharacterSheetRow;
    constexpr const char* bar = "OrvCharacterSheetBar";
    // The left column uses the pictures as they are; the right one mirrors them, so that its bars
    // grow to the right.
    const ImageFlags way = IsRightColumn(attribute) ? ImageFlags::HorizontalFlip : ImageFlags{};
    on.Draw(bar, art.Parts.at(BarEmptyIcon), At(BarX(attribute), BarY(attribute)), way);
    if (isEmphasised)
        on.Draw("OrvCharacterSheetMark", art.Parts.at(BarEndMarkerIcon),
                At(BarEndMarkerX(attribute), BarFillY(attribute)), way);
    const auto& fill = art.Parts.at(BarFillIcon);
    // At 0 the window would have no width, and without the picture there is no height to give it.
    if (percentage <= 0 || !fill)
        return;
    // The picture of a full bar stays in place, and a window shows a part of it.
    const Extent seen = BarFillClip(attribute, percentage);
    const int height = static_cast<int>(SpriteDisplay::DisplaySize(*fill).y);
    const Ui::ElementPtr window =
        on.Box("OrvCharacterSheetBarWindow", RectAt(seen.Left, BarFillY(attribute), seen.Right - seen.Left, height));
    window->Style().Overflow(Ui::Overflow::Hidden);
    // Places inside the window count from its own corner, so its left edge is taken off. At 40% in
    // the left column the window runs from 535 to 735 and the picture lies at 235 - 535 = -300, so
    // its first 300 pixels are cut off. On the right the window starts at 800 and the picture lies
    // at 5.
    on.Draw("OrvCharacterSheetBarFill", fill, At(BarFillX(attribute) - seen.Left, 0), way, window.get());
}

} // namespace Quillmere
