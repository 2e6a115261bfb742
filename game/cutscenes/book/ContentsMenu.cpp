/*
 * Builds the list of chapters on the contents page and replays the scenes of a chapter that is
 * clicked. The current chapter decides the state of each entry, which lines get an area to click
 * on, and where the second picture starts to cover the page. While a replay runs, further clicks
 * and the exit are ignored; when it is over, the track that played before is started again.
 */
#include "game/cutscenes/book/ContentsMenu.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/ChapterData.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

namespace {
constexpr int Exit = 1;

// Ties the element to three sides and leaves the top to the caller. It ignores the pointer, so the
// covering picture takes no clicks.
void Fill(Ui::Element& element)
{
    element.SetPicking(Ui::Picking::Ignore);
    element.Style().Position(Ui::Position::Absolute).Left(Ui::Px(0)).Right(Ui::Px(0)).Bottom(Ui::Px(0));
}
} // namespace

int ContentsMenu::CurrentChapter() const
{
    // At least 1, even without an active session, so chapter 1 never counts as a future one.
    return _needs.Session->IsActive() ? std::max(1, _needs.Session->Progress.Chapter) : 1;
}

void ContentsMenu::BuildWhileHidden()
{
    const auto catalog = _needs.Resources->Load<const ChapterCatalog>(std::string(ChapterCatalog::ResourceId));
    if (!catalog) {
        _logger.LogWarning("ContentsChapterOverlay: chapter catalog unavailable.");
        return;
    }
    // The map sorts by number, so the loop below meets the nearest future chapter first. If a
    // number occurs twice, the first entry in the catalog stays.
    std::map<int, int> lines;
    for (const Chapter& chapter : catalog->Chapters)
        lines.emplace(chapter.Number, chapter.ContentsActionId);
    std::optional<float> firstToCome;
    for (const auto& [number, action] : lines) {
        const std::optional<float> top = AddChapter(number, action);
        // A chapter without a line gives no top, and the search goes on: if the current chapter is
        // 3 and chapter 4 has no line, the cover starts at chapter 5.
        if (number > CurrentChapter() && !firstToCome)
            firstToCome = top;
    }
    if (firstToCome)
        Cover(*firstToCome);
}

std::optional<float> ContentsMenu::AddChapter(int number, int actionId)
{
    UserInterfaceLoader& page = OldTemplate();
    const std::optional<Rect> line = page.TryGetElementRect(actionId);
    if (!line)
        return {};
    const Rect panel = page.PanelRect();
    page.SetEntryState(actionId, number <= CurrentChapter(), false);
    if (ChapterScenes::IsReplayable(number, CurrentChapter())) {
        const auto area = std::make_shared<Ui::Element>(fmt::format("chapter_click_{}", number));
        // The line's place counts from the panel, that of the area from the stage.
        PlaceAt(*area, {panel.x + line->x, panel.y + line->y, line->width, line->height});
        area->OnClick([this, number](Ui::Click&) {
            if (!_isReplaying)
                Forget(ReplayAsync(number), _logger);
        });
        Stage()->Add(area);
    }
    return panel.y + line->y;
}

/// Hides all chapters from `top` down beneath the page's second picture. Areas to click on stay above it.
void ContentsMenu::Cover(float top)
{
    const auto picture = _needs.Resources->Load<const Sprite>("CONT2.SCX");
    if (!picture)
        return;
    const auto window = std::make_shared<Ui::Element>("cont2_reveal"), page = std::make_shared<Ui::Element>();
    Fill(*window);
    window->Style().Top(Ui::Px(top)).Overflow(Ui::Overflow::Hidden);
    Fill(*page);
    // The picture moves up by as much as the window moves down, so it stays aligned with the page
    // beneath. With a top of 80, it starts at -80 inside the window, which is 0 on the stage, and
    // only the part below 80 shows.
    page->Style()
        .Top(Ui::Px(-top))
        .BackgroundImage(_needs.Backdrop->WithTearsOpen(picture->texture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
    window->Add(page);
    Stage()->Insert(0, window);
}

void ContentsMenu::PrimaryAction(int actionId)
{
    if (_isReplaying)
        return;
    if (actionId == Exit)
        return Forget(_needs.Navigator->Close(*this), _logger);
    _logger.LogDebug("Unhandled contents action {ActionId}", actionId);
}

Task<> ContentsMenu::SecondaryAction(int actionId)
{
    constexpr int help = 330;
    if (actionId == Exit)
        co_await _needs.Dialogs->ShowById(help);
}

Task<> ContentsMenu::ReplayAsync(int chapter)
{
    IGameFlow* const flow = _needs.Flow();
    // Leaves before the flag is set, or the menu would stay locked.
    if (!flow)
        co_return;
    _isReplaying = true;
    // Read before the scenes start, as they can change the track.
    const int song = _needs.Music->CurrentTrack();
    co_await Finally([&] { return flow->PlayChapterScenesAsync(chapter, ChapterScenesMode::Full); },
                     [&]() -> Task<> {
                         _isReplaying = false;
                         co_await _needs.Music->PlayTrackAsync(song);
                     });
}

} // namespace Quillmere
