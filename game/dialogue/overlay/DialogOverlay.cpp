#include "game/dialogue/overlay/DialogOverlay.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/dialogue/overlay/ActorFaceView.hpp"
#include "game/dialogue/overlay/DialogOpenWipe.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/dialogue/overlay/HiddenWorld.hpp"
#include "game/dialogue/overlay/OverlayPage.hpp"
#include "game/dialogue/overlay/Parchment.hpp"
#include "game/dialogue/overlay/SpeakerView.hpp"
#include "game/dialogue/rules/DialogBackdrop.hpp"
#include "game/dialogue/rules/DialogPanelMarks.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"
#include "game/dialogue/rules/DialogTextSpeed.hpp"
#include "game/dialogue/rules/DialogTypeResolver.hpp"
#include "game/dialogue/rules/DialogWorldAnchor.hpp"
#include "game/dialogue/rules/KeywordPrompt.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/letters/GameTextBlock.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/IWorldViewport.hpp"

namespace Quillmere {

using enum DialogEntryFlags;

namespace {

constexpr int NoPick = -1;

Rect ToRect(const Area& area)
{
    return {static_cast<float>(area.X), static_cast<float>(area.Y), static_cast<float>(area.Width),
            static_cast<float>(area.Height)};
}

/// It opens with all that lies behind it.
bool OpensWhole(const DialogEntry& entry)
{
    return DialogOpenWipe::ShouldPlay(entry) && DialogOpenWipe::WipesWholeScreen(entry);
}

} // namespace

struct DialogOverlay::Look {
    DialogPanelBuilder::Look Panel;
    DesignFrame Frame;
    LayoutHint Area;
    int Style = 0;
};

struct DialogOverlay::Shown {
    Shown(DialogPage what, Ui::Panel& panel, const DesignFrame& frame) : What(std::move(what)), Page(panel, frame) {}

    DialogPage What;
    OverlayPage Page;
    LayoutHint Area;
    std::optional<Vec2> Origin; // what it is about in the world
    std::shared_ptr<GameTextBlock> Words;
    std::optional<DialogAnswers> Answers;
    bool IsDone = false;
    std::vector<ShownPtr> Beneath; // pages that stay until this one is open

    void Remove()
    {
        Page.Remove();
        RemoveBeneath();
    }
    void RemoveBeneath()
    {
        for (const ShownPtr& page : std::exchange(Beneath, {}))
            page->Remove();
    }
};

// ---- What others ask for

Task<int> DialogOverlay::ShowEntryCore(DialogPage page, CancelToken token)
{
    if (!page.WaitForInput)
        return ShowAsync(std::move(page), nullptr, token);
    const auto wait = page.Choices.empty() ? &DialogOverlay::ReadAsync : &DialogOverlay::AnswerAsync;
    return ShowAsync(std::move(page), wait, token);
}

Task<bool> DialogOverlay::AcceptOrCancelAsync(DialogPage page, CancelToken token)
{
    page.Choices.clear();
    co_return co_await ShowAsync(std::move(page), &DialogOverlay::AcceptAsync, token) == 1;
}

void DialogOverlay::ClearDialog()
{
    for (const ShownPtr& page : std::exchange(_pages, {}))
        page->Remove();
}

bool DialogOverlay::ShowsPage() const
{
    return !_pages.empty() && _pages.back()->Page.HidesAll;
}

void DialogOverlay::LetClicksThroughPanel()
{
    if (!_pages.empty())
        _pages.back()->Page.LetClicksThrough();
}

Task<std::vector<Rgba>> DialogOverlay::ResolvePaletteAsync()
{
    co_return _pens.empty() ? co_await _needs.Resources->GetDefaultPaletteAsync() : _pens;
}

Task<Ui::ElementPtr> DialogOverlay::BuildStyledBoxAsync(DialogEntryPtr entry, Ui::ElementPtr host)
{
    const Look look = co_await LookOf(entry);
    const auto box = std::make_shared<Ui::Element>("OrvStyledBox");
    box->SetPicking(Ui::Picking::Ignore);
    LayoutApplier::Apply(*box, look.Area);
    _needs.Panels->BuildChrome(*box, look.Panel, None, look.Area);
    host->Add(box);
    co_return box;
}

// ---- A page from its first to its last frame

Task<int> DialogOverlay::ShowAsync(DialogPage page, WaitForPlayer wait, CancelToken token)
{
    const std::optional<std::uint32_t> id = page.Entry->Id;
    ShownPtr shown;
    co_return co_await Finally(
        [&]() -> Task<int> {
            try {
                shown = co_await PutUpAsync(page);
                co_await OpenAsync(shown, wait != nullptr, token);
                const int answer = wait && shown->Page.IsShown() ? co_await (this->*wait)(shown, token) : NoPick;
                shown->IsDone = !token.IsCancelled();
                co_return answer;
            } catch (const Errors::Cancelled&) {
                throw;
            } catch (...) {
                _logger.LogError(std::current_exception(), "DialogManager: entry {EntryId} threw while rendering.", id);
                throw;
            }
        },
        [&] {
            if (!shown)
                return;
            if (shown->IsDone && (!wait || shown->What.StaysDrawn)) {
                shown->Page.LetClicksThrough();
                return;
            }
            shown->Remove();
            std::erase(_pages, shown);
        });
}

auto DialogOverlay::LookOf(DialogEntryPtr entry) -> Task<Look>
{
    constexpr int usualStyle = 2;
    const auto styles = co_await _needs.Resources->GetStyleTableAsync();
    int style = DialogTypeResolver::ResolveEffectiveStyleId(DialogContext::None(), *entry);
    if (!styles->IsDefined(style)) {
        _logger.LogWarning("There is no dialog style {Style}; {Key} is drawn in the usual one.", style, entry->Key);
        style = usualStyle;
    }
    const DialogStyle& row = styles->Get(style);
    const ResizeDialogAction* const resize = entry->TryGetResizeAction();
    co_return Look{
        .Panel = {.Style = row, .Layout = styles->Layout, .Pens = co_await ResolvePaletteAsync()},
        .Frame = styles->Frame,
        .Area = resize ? resize->ToLayoutHint() : row.DefaultArea,
        .Style = style,
    };
}

auto DialogOverlay::PutUpAsync(DialogPage what) -> Task<ShownPtr>
{
    const std::optional<Vec2> anchor = std::exchange(_anchor, {});
    const DialogEntryPtr entry = what.Entry;
    const Look look = co_await LookOf(entry);
    const bool hasParchment = DialogBackdrop::DrawsFullScreenBackdrop(entry.get());
    const auto parchment =
        hasParchment ? co_await _needs.Resources->GetSpriteAsync(std::string(DialogBackdrop::Resource)) : nullptr;
    const auto vine = DialogVineCorners::DecoratesStyle(look.Style)
                          ? co_await _needs.Resources->GetSpriteAsync(
                                fmt::format("{}#{}", DialogVineCorners::IconSet, DialogVineCorners::ImageIndex))
                          : nullptr;

    const auto shown = std::make_shared<Shown>(std::move(what), *_needs.Panel, look.Frame);
    OverlayPage& page = shown->Page;
    shown->Area = look.Area;
    if (anchor && entry->ActorNumber == 0 && !DialogOpenWipe::WipesWholeScreen(*entry)) {
        if (const auto placed = DialogWorldAnchor::Place(look.Area, anchor->x, anchor->y)) {
            shown->Area = *placed;
            shown->Origin = anchor;
        }
    }
    _logger.LogDebug("Showing dialog entry id={EntryId} sourceType={SourceType} effectiveStyleId={EffectiveStyleId} "
                     "area=({L},{T},{W},{H})",
                     entry->Id, entry->DialogType, look.Style, shown->Area.Left, shown->Area.Top, shown->Area.Width,
                     shown->Area.Height);
    if (parchment)
        AddBackdrop(page, *entry, *parchment, look);
    for (const ShownPtr& before : std::exchange(_pages, {})) {
        if (!before->IsDone)
            _pages.push_back(before);
        else if (OpensWhole(*entry))
            shown->Beneath.push_back(before);
        else
            before->Remove();
    }
    TurnCamera(page, shown->What);
    AddFace(page, shown->What);
    if (vine)
        AddVines(page, *vine);
    AddPanel(*shown, look);
    if (const std::string& name = shown->What.SpeakerName;
        !name.empty() && DialogSpeakerNamePill::ShowsFor(shown->What.Speaker, entry->Flags)) {
        const bool isMenu = entry->Has(ChoiceMenu) && shown->Answers;
        SpeakerView::ShowName(*page.Whole->Inside(), isMenu ? KeywordPrompt::PromptFor(name) : name, look.Panel.Pens,
                              *_needs.Answers.Letters);
    }
    _pages.push_back(shown);
    co_return shown;
}

void DialogOverlay::HideWorld(OverlayPage& page)
{
    page.World = _world.lock();
    if (!page.World)
        page.World = std::make_shared<HiddenWorld>(_needs.Panel, _needs.World());
    _world = page.World;
}

void DialogOverlay::AddBackdrop(OverlayPage& page, const DialogEntry& entry, const Sprite& parchment, const Look& look)
{
    const Rect hole = ToRect(_needs.Viewport->CanonicalRect());
    page.HidesAll = !DialogBackdrop::RedrawsWorldViewport(entry.Flags) || hole.width < 1 || hole.height < 1;
    if (!page.HidesAll || !OpensWhole(entry)) // one that opens still shows it
        HideWorld(page);
    Ui::Element& under = *page.Whole->Inside();
    const Ui::ElementPtr backdrop =
        page.HidesAll
            ? Parchment::Lay(under, parchment, page.Size())
            : Parchment::LayAround(under, parchment, page.Size(), hole,
                                   PaletteColors::ResolvePen(look.Panel.Pens, DialogBackdrop::ViewportOutlinePen),
                                   page.World->View());
    _needs.Book->Show({.Surface = backdrop, .Page = parchment.texture});
}

void DialogOverlay::TurnCamera(OverlayPage& page, const DialogPage& what)
{
    IWorldRuntime* const world = _needs.World();
    const int slot = DialogBackdropCamera::SpeakerSlot(_needs.Session->State.ActivePartyIndices, what.Speaker);
    if (world && slot != DialogBackdropCamera::NoSlot && DialogBackdrop::RedrawsWorldViewport(what.Entry->Flags))
        page.CameraTurn = world->TurnToSpeaker(slot);
}

void DialogOverlay::AddFace(OverlayPage& page, const DialogPage& what)
{
    if (!ActorFaceView::HasFace(what.Speaker))
        return;
    auto scene = _sceneBackdrop && PartySpeakerBackdrop::Applies(what.Speaker) ? _sceneBackdrop() : std::nullopt;
    if (scene && scene->Image.empty())
        scene.reset();
    SpeakerView::ShowFace(page.Whole->Inside(), ToRect(_needs.Viewport->CanonicalRect()), what.Speaker, scene,
                          _pens.empty() ? "OPTIONS.PAL" : "", _needs.Pictures);
}

void DialogOverlay::AddVines(OverlayPage& page, const Sprite& vine)
{
    const Vec2 size = SpriteDisplay::DisplaySize(vine);
    const auto corners = std::make_shared<Ui::Element>("OrvDialogVines");
    corners->SetPicking(Ui::Picking::Ignore);
    corners->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    for (const DialogVineCorners::Placement& place : DialogVineCorners::Placements) {
        const auto corner = std::make_shared<Ui::Element>();
        corner->SetPicking(Ui::Picking::Ignore);
        PlaceAt(*corner, {static_cast<float>(place.X), static_cast<float>(place.Y), size.x, size.y});
        corner->Style().BackgroundImage(Ui::Picture(vine)).Rotate(place.Rotated ? 180.f : 0.f);
        corners->Add(corner);
    }
    page.Whole->Inside()->Add(corners);
}

void DialogOverlay::AddPanel(Shown& shown, const Look& look)
{
    OverlayPage& page = shown.Page;
    const DialogEntry& entry = *shown.What.Entry;
    const StageWindow& front = page.Front.emplace(*page.Whole->Inside(), page.Size());
    page.Panel = _needs.Panels->BuildPanel(entry, look.Panel, shown.Area);
    shown.Words = std::static_pointer_cast<GameTextBlock>(page.Panel->Find(DialogPanelBuilder::BodyName));
    shown.Words->SetPaginate(shown.What.WaitForInput);
    front.Inside()->Add(page.Panel);
    if (!shown.What.Choices.empty()) {
        DialogAnswers& answers = shown.Answers.emplace(_needs.Answers, shown.What.Choices);
        answers.SetVisible(false); // until it is known how long the text is
        if (entry.Has(ChoiceMenu))
            answers.LayGrid(*front.Inside());
        else
            answers.LayRow(*page.Panel, shown.Area, _needs.Fonts->GameFont());
    }
    if (shown.What.WaitForInput)
        page.TakeClicks();
    if (shown.What.Decorate)
        shown.What.Decorate(page.Panel, shown.Area);
}

Task<> DialogOverlay::OpenAsync(ShownPtr shown, bool isWaitedFor, CancelToken token)
{
    OverlayPage& page = shown->Page;
    const DialogEntry& entry = *shown->What.Entry;
    const bool opens = DialogOpenWipe::ShouldPlay(entry), isWhole = DialogOpenWipe::WipesWholeScreen(entry);
    if (!opens && !isWaitedFor)
        co_return;
    Ui::Element& closed = isWhole ? *page.Whole->Frame() : *page.Front->Frame();
    if (opens)
        closed.Style().Visibility(Ui::Visibility::Hidden);
    constexpr int mostFrames = 5;
    for (int i = 0; i < mostFrames && page.IsShown() && !(page.Panel->Layout().box.width > 0); i++)
        co_await NextUpdate();
    if (shown->Answers)
        shown->Answers->SetVisible(shown->Words->LinesRemaining() == 0);
    if (!opens)
        co_return;
    closed.Style().Visibility(Ui::Unset);
    const auto isWanted = [&] { return page.IsShown() && !token.IsCancelled(); };
    StageWindow& window = isWhole ? *page.Whole : *page.Front;
    if (shown->Origin) { // the panel itself grows; its text comes when there is room
        constexpr std::string_view opening = "dialog-panel--opening";
        page.Panel->SetClass(opening);
        co_await DialogOpenWipe::PlayAsync(
            page.Panel->Layout().box, shown->Origin, [&](const Rect& seen) { PlaceAt(*page.Panel, seen); }, isWanted);
        page.Panel->SetClass(opening, false);
        LayoutApplier::Apply(*page.Panel, shown->Area);
    } else {
        const Rect all = isWhole ? Rect{0, 0, page.Size().x, page.Size().y} : page.Panel->Layout().box;
        co_await DialogOpenWipe::PlayAsync(all, {}, [&](const Rect& seen) { window.Show(seen); }, isWanted);
        window.ShowAll();
        if (isWhole && page.HidesAll && page.IsShown())
            HideWorld(page);
    }
    shown->RemoveBeneath();
}

// ---- Waiting for the player

Task<int> DialogOverlay::AnswerAsync(ShownPtr shown, CancelToken token)
{
    while (shown->Words->LinesRemaining() > 0) {
        co_await TurnAsync(shown, "dialog-page", {}, token);
        if (!shown->Page.IsShown())
            co_return NoPick;
        shown->Words->AdvancePage();
    }
    DialogAnswers& answers = *shown->Answers;
    answers.SetVisible(true);
    const bool isMenu = shown->What.Entry->Has(ChoiceMenu);
    const Connection keys = answers.Listen(isMenu ? "dialog-keywords" : "dialog-choice", shown->Page.Stage());
    co_await Until([&] { return answers.Picked() || !shown->Page.IsShown() || token.IsCancelled(); });
    co_return answers.Picked().value_or(NoPick);
}

Task<int> DialogOverlay::ReadAsync(ShownPtr shown, CancelToken token)
{
    GameTextBlock& words = *shown->Words;
    const DialogEntry& entry = *shown->What.Entry;
    const bool isLeft = entry.Has(SkipWait); // its last page stays while the story goes on
    shown->What.StaysDrawn |= isLeft;
    for (bool isPaged = false;; words.AdvancePage()) {
        const bool isLast = words.LinesRemaining() == 0;
        isPaged |= !isLast;
        if (!isLast && isLeft && !UiTemplates::IsEnglish(*UiStrings::Catalog()))
            TextOverflowReport::Report(
                TextOverflowReport::UnreadPage, entry.Text,
                fmt::format("record {} pages, and SkipWait does not wait for its last page", entry.Id.value_or(0)));
        if (isLast && isLeft && !words.LastPageCarriesEarlierText())
            break;
        co_await TurnAsync(shown, "dialog-narrative", DeadlineOf(*shown, isLast, isPaged), token);
        if (isLast || !shown->Page.IsShown())
            break;
    }
    co_return NoPick;
}

std::optional<double> DialogOverlay::DeadlineOf(const Shown& shown, bool isLastPage, bool isPaged) const
{
    return DialogTextSpeed::PageDeadlineSeconds(
        DialogTextSpeed::DrawnCharacters(shown.Words->PageText()), _needs.Preferences->Current().TextSpeed,
        static_cast<int>(shown.What.Entry->Flags), _needs.Session->State.Chapter, isLastPage, isPaged);
}

Task<> DialogOverlay::TurnAsync(ShownPtr shown, std::string layerId, std::optional<double> seconds, CancelToken token)
{
    const auto isTurned = std::make_shared<bool>(false);
    const auto turn = [isTurned] { *isTurned = true; };
    const auto click = [turn](Ui::Click&) { turn(); };
    const Ui::ElementPtr ground = shown->Page.Document();
    const Ui::HandlerId clicks[] = {ground->OnClick(click), ground->OnClick(click, PointerButton::Secondary)};
    Connection keys = _needs.Answers.Keys->Push({.Id = std::move(layerId),
                                                 .OnActivate = turn,
                                                 .OnCancel = turn,
                                                 .AnyIntentActivates = true,
                                                 .SkipActivates = true});
    const auto now = [] { return FrameLoop::Current().Now().realSeconds; };
    const double end = now() + seconds.value_or(std::numeric_limits<double>::infinity());
    co_await Finally(
        [&]() -> Task<> { co_await Until([&] { return *isTurned || !shown->Page.IsShown() || now() >= end; }, token); },
        [&] {
            keys.End();
            for (const Ui::HandlerId handler : clicks)
                ground->Off(handler);
        });
}

Task<int> DialogOverlay::AcceptAsync(ShownPtr shown, CancelToken token)
{
    const auto answer = std::make_shared<std::optional<bool>>();
    const auto say = [answer](bool isAccepted) { return [=] { *answer = isAccepted; }; };
    const auto click = [say](bool isAccepted) { return [say = say(isAccepted)](Ui::Click&) { say(); }; };
    const Ui::ElementPtr ground = shown->Page.Document();
    shown->Page.TakeClicks();
    ground->OnClick(click(true));
    ground->OnClick(click(false), PointerButton::Secondary);
    const Connection keys = _needs.Answers.Keys->Push(
        {.Id = "dialog-accept-cancel", .OnActivate = say(true), .OnCancel = say(false), .SkipActivates = true});
    co_await NextUpdate();
    answer->reset(); // what opened the question doesn't answer it
    co_await Until([&] { return *answer || !shown->Page.IsShown() || token.IsCancelled(); });
    co_return answer->value_or(false) ? 1 : 0;
}

} // namespace Quillmere
