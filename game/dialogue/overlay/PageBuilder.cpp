/*
 * Builds a dialogue page from back to front: parchment, face, vines, panel, name. Build first
 * works out the look from the entry, then creates the page and hands it to the Add methods, some
 * of which read what an earlier one has set, such as HidesAll or Answers. The hidden world is
 * shared through a weak pointer, so it comes back when the last owner lets go. Anchor serves a
 * single page, while Pens and SceneBackdrop stay until they are replaced.
 */
#include "game/dialogue/overlay/PageBuilder.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/dialogue/overlay/ActorFaceView.hpp"
#include "game/dialogue/overlay/DialogOpenWipe.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/dialogue/overlay/HiddenWorld.hpp"
#include "game/dialogue/overlay/Parchment.hpp"
#include "game/dialogue/overlay/SpeakerView.hpp"
#include "game/dialogue/rules/DialogBackdrop.hpp"
#include "game/dialogue/rules/DialogPanelMarks.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"
#include "game/dialogue/rules/DialogTypeResolver.hpp"
#include "game/dialogue/rules/DialogWorldAnchor.hpp"
#include "game/dialogue/rules/KeywordPrompt.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/letters/GameTextBlock.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

using enum DialogEntryFlags;

struct PageBuilder::Look {
    DialogPanelBuilder::Look Panel;
    DesignFrame Frame;
    LayoutHint Area;
    int Style = 0;
};

std::vector<Rgba> PageBuilder::LoadPens()
{
    return Pens.empty() ? _needs.Resources->GetDefaultPalette() : Pens;
}

Ui::ElementPtr PageBuilder::BuildBox(const DialogEntry& entry, Ui::Element& host)
{
    const Look look = LookOf(entry);
    const auto box = Ui::Inert("OrvStyledBox");
    LayoutApplier::Apply(*box, look.Area);
    // The box has no text of its own, so it takes only the chrome, and none of the entry's flags.
    _needs.Panels->BuildChrome(*box, look.Panel, None, look.Area);
    host.Add(box);
    _logger.LogDebug("Built styled box from entry id={EntryId} styleId={StyleId} area=({L},{T},{W},{H})", entry.Id,
                     look.Style, look.Area.Left, look.Area.Top, look.Area.Width, look.Area.Height);
    return box;
}

auto PageBuilder::LookOf(const DialogEntry& entry) -> Look
{
    constexpr int usualStyle = 2;
    const auto styles = _needs.Resources->GetStyleTable();
    int style = DialogTypeResolver::ResolveEffectiveStyleId(DialogContext::None(), entry);
    // An entry with an unknown style must still be drawn. If 99 is not in the table, the row of
    // style 2 is used, and Look.Style says 2 as well, which also decides about the vines in Build.
    if (!styles->IsDefined(style)) {
        _logger.LogWarning("There is no dialog style {Style}; {Key} is drawn in the usual one.", style, entry.Key);
        style = usualStyle;
    }
    const DialogStyle& row = styles->Get(style);
    const ResizeDialogAction* const resize = entry.TryGetResizeAction();
    // A resize action in the entry beats the area of its style.
    return Look{
        .Panel = {.Style = row, .Layout = styles->Layout, .Pens = LoadPens()},
        .Frame = styles->Frame,
        .Area = resize ? resize->ToLayoutHint() : row.DefaultArea,
        .Style = style,
    };
}

/// Whether something could be seen through a hole in a page. Menus and shops have no view.
bool PageBuilder::HasView() const
{
    // When a scene has set its callback, its answer alone counts, and the screen is not searched.
    if (SceneBackdrop)
        return SceneBackdrop().has_value();
    const Ui::Element& root = _needs.Panel->Root();
    return root.Find(HiddenWorld::ViewName) || root.Find("OrvCutScene") || root.Find("FullMapView");
}

/// Whether the view has the old window's frame. A text that fills this window needs none of its own.
bool PageBuilder::IsViewFramed() const
{
    // With a scene, having a picture is enough. Otherwise the world's view must be on the screen
    // and must not fill the window.
    return SceneBackdrop ? HasView()
                         : _needs.Panel->Root().Find(HiddenWorld::ViewName) && !_needs.Viewport->FillsWindow();
}

auto PageBuilder::Build(DialogPage what) -> PagePtr
{
    // Taken and cleared at once, so that an anchor which this page cannot use does not move a
    // later one.
    const std::optional<Vec2> anchor = std::exchange(Anchor, {});
    // Fetched now, because `what` is moved into the page below while the entry is still needed.
    const DialogEntryPtr entry = what.Entry;
    Look look = LookOf(*entry);
    const bool hasParchment = DialogBackdrop::DrawsFullScreenBackdrop(entry.get());
    const auto parchment = hasParchment ? _needs.Resources->GetSprite(std::string(DialogBackdrop::Resource)) : nullptr;
    const auto vine = DialogVineCorners::DecoratesStyle(look.Style)
                          ? _needs.Resources->GetSprite(
                                fmt::format("{}#{}", DialogVineCorners::IconSet, DialogVineCorners::ImageIndex))
                          : nullptr;

    const auto page = std::make_shared<OverlayPage>(*_needs.Panel, _needs.Order, look.Frame, std::move(what));
    page->Area = look.Area;
    // Only an entry without an actor that does not wipe the whole screen follows the anchor. If
    // Place finds no area, the page keeps the one from its look and has no origin.
    if (anchor && entry->ActorNumber == 0 && !DialogOpenWipe::WipesWholeScreen(*entry)) {
        _logger.LogDebug("Dialog world anchor: canonical ({X}, {Y}), area {L},{T} {W}x{H}", anchor->x, anchor->y,
                         look.Area.Left, look.Area.Top, look.Area.Width, look.Area.Height);
        if (const auto placed = DialogWorldAnchor::Place(look.Area, anchor->x, anchor->y)) {
            page->Area = *placed;
            page->Origin = anchor;
        }
    }
    _logger.LogDebug("Showing dialog entry id={EntryId} sourceType={SourceType} effectiveStyleId={EffectiveStyleId} "
                     "area=({L},{T},{W},{H})",
                     entry->Id, entry->DialogType, look.Style, page->Area.Left, page->Area.Top, page->Area.Width,
                     page->Area.Height);
    if (parchment)
        AddBackdrop(*page, *parchment, look);
    // This can clear the flag but not set it. A page with parchment keeps it only if the world
    // shows through, one without only if the view is framed. It must come after AddBackdrop, which
    // decides HidesAll, and before AddPanel, which draws from this style.
    look.Panel.Style.FramelessAtDefaultLeft &= parchment ? !page->HidesAll : IsViewFramed();
    AddFace(*page);
    if (vine)
        Parchment::AddVines(*page->Whole->Inside(), *vine);
    AddPanel(*page, look);
    AddName(*page, look);
    return page;
}

void PageBuilder::HideWorld(OverlayPage& page)
{
    // Pages that overlap in time must share one HiddenWorld. With two, the first to be destroyed
    // would make the world visible while the other page still needs it hidden.
    page.World = _world.lock();
    if (!page.World)
        page.World = std::make_shared<HiddenWorld>(_needs.Panel, _needs.World());
    _world = page.World;
}

void PageBuilder::AddBackdrop(OverlayPage& page, const Sprite& parchment, const Look& look)
{
    const DialogEntry& entry = *page.What.Entry;
    const Rect hole = _needs.Viewport->CanonicalRect();
    // The parchment has no hole when there is nothing to see, when the entry does not ask for the
    // world, or when the hole is less than a pixel wide or high.
    page.HidesAll =
        !HasView() || !DialogBackdrop::RedrawsWorldViewport(entry.Flags) || hole.width < 1 || hole.height < 1;
    // A page with a hole passes this test in any case, so page.World is set when LayAround asks it
    // for the view. A page that covers everything waits if it does not open whole.
    if (!page.HidesAll || !DialogOpenWipe::OpensWhole(entry)) // the world is seen around a page that still opens
        HideWorld(page);
    Ui::Element& under = *page.Whole->Inside();
    const Ui::ElementPtr backdrop =
        page.HidesAll
            ? Parchment::Lay(under, parchment, page.Size())
            : Parchment::LayAround(under, parchment, page.Size(), _needs.Viewport,
                                   PaletteColors::ResolvePen(look.Panel.Pens, DialogBackdrop::ViewportOutlinePen),
                                   page.World->View());
    _needs.Book->Show({.Surface = backdrop, .Page = parchment.texture});
    if (const Ui::ElementPtr table = _needs.Book->BeyondTears(parchment.texture))
        under.Add(table);
}

void PageBuilder::TurnCamera(OverlayPage& page)
{
    IWorldRuntime* const world = _needs.World();
    // A speaker outside the active party has no slot, and the camera stays as it is.
    const int slot = DialogBackdropCamera::SpeakerSlot(_needs.Session->Marching.ActivePartyIndices, page.What.Speaker);
    if (world && slot != DialogBackdropCamera::NoSlot && DialogBackdrop::RedrawsWorldViewport(page.What.Entry->Flags))
        page.CameraTurn = world->TurnToSpeaker(slot);
}

void PageBuilder::AddFace(OverlayPage& page)
{
    const int speaker = page.What.Speaker;
    if (!ActorFaceView::HasFace(speaker))
        return;
    // A scene without an image counts as no scene for the face.
    auto scene = SceneBackdrop && PartySpeakerBackdrop::Applies(speaker) ? SceneBackdrop() : std::nullopt;
    if (scene && scene->Image.empty())
        scene.reset();
    SpeakerView::ShowFace(page.Whole->Inside(), _needs.Viewport->CanonicalRect(), speaker, scene,
                          Pens.empty() ? "OPTIONS.PAL" : "", _needs.Pictures);
}

void PageBuilder::AddPanel(OverlayPage& page, const Look& look)
{
    const DialogEntry& entry = *page.What.Entry;
    const StageWindow& front = page.Front.emplace(*page.Whole->Inside(), page.Size());
    page.Panel = _needs.Panels->BuildPanel(entry, look.Panel, page.Area);
    // The cast holds because BuildBody gives this name to a GameTextBlock. Another type under that
    // name would break it.
    page.Words = std::static_pointer_cast<GameTextBlock>(page.Panel->Find(DialogPanelBuilder::BodyName));
    page.Words->SetPaginate(page.What.WaitForInput);
    front.Inside()->Add(page.Panel);
    if (!page.What.Choices.empty()) {
        DialogAnswers& answers = page.Answers.emplace(_needs.Answers, page.What.Choices);
        // Answers stay hidden while text remains. After layout, a text that fits has 0 lines left
        // and shows them at once, while one with 3 more lines does not.
        answers.SetVisible(false);
        // The reference points into page.Answers, which must not be replaced while the block
        // lives. The block is captured as a bare pointer, since a shared one in its own handler
        // would keep it alive for ever.
        page.Words->On<Ui::GeometryChanged>([&answers, words = page.Words.get()](Ui::GeometryChanged&) {
            answers.SetVisible(words->LinesRemaining() == 0); // before the page is first drawn
        });
        // A menu's grid lies beside the panel in the front window, while a row of answers goes
        // into the panel itself.
        if (entry.Has(ChoiceMenu))
            answers.LayGrid(*front.Inside());
        else
            answers.LayRow(*page.Panel, page.Area, *_needs.Fonts);
    }
    if (page.What.WaitForInput)
        page.TakeClicks();
    // Comes last, so that the callback finds the panel with its text and answers in place.
    if (page.What.Decorate)
        page.What.Decorate(page.Panel, page.Area);
}

void PageBuilder::AddName(OverlayPage& page, const Look& look)
{
    const std::string& name = page.What.SpeakerName;
    const DialogEntry& entry = *page.What.Entry;
    if (name.empty() || !DialogSpeakerNamePill::ShowsFor(page.What.Speaker, entry.Flags))
        return;
    // Whether there are answers is known only after AddPanel, so the name must be added later than
    // the panel.
    const bool isMenu = entry.Has(ChoiceMenu) && page.Answers;
    SpeakerView::ShowName(*page.Whole->Inside(), isMenu ? KeywordPrompt::PromptFor(name) : name, look.Panel.Pens,
                          *_needs.Answers.Letters);
}

} // namespace Quillmere
