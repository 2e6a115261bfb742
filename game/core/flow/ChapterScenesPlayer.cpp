/*
 * Plays a chapter's introduction, book pages and animations in order, each awaited before the next
 * starts. `PlayAsync` is the outer guard against errors, `PlayAll` finds the chapter and keeps the
 * cutscene view open around the scenes, and `PlayParts` walks through the parts that the mode
 * selects. The summary on the map is a step between two parts.
 */
#include "game/core/flow/ChapterScenesPlayer.hpp"

#include "engine/base/Records.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/ChapterData.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/map/FullMapView.hpp"

namespace Quillmere {

// Scenes are not vital: an error is logged and the task ends normally, so the caller can go on to
// the chapter itself. Cancellation must pass through, or the caller would carry on with a flow
// that is meant to stop.
Task<> ChapterScenesPlayer::PlayAsync(int chapter, ChapterScenesMode mode)
{
    try {
        co_await PlayAll(chapter, mode);
    } catch (const Errors::Cancelled&) {
        throw;
    } catch (...) {
        _logger.LogError(std::current_exception(),
                         "ChapterScenesPlayer: error playing chapter {Chapter} scenes; continuing.", chapter);
    }
}

Task<> ChapterScenesPlayer::PlayAll(int number, ChapterScenesMode mode)
{
    _logger.LogInformation("Playing chapter scenes: chapter {Chapter}, mode {Mode}.", number, ToText(mode));
    const auto catalog = _needs.Resources->Load<const ChapterCatalog>("CHAPTERS.DAT");
    const Chapter* found = nullptr;
    // Stops at the first chapter with this number. A catalog that is null leaves `found` null too,
    // which ends in the same log entry.
    for (std::size_t i = 0; catalog && i < catalog->Chapters.size() && !found; i++)
        found = catalog->Chapters[i].Number == number ? &catalog->Chapters[i] : nullptr;
    if (!found) {
        _logger.LogError("ChapterScenesPlayer: chapter {Chapter} not in catalog; no scenes played.", number);
        co_return;
    }
    // Points at the chapter but shares ownership of the catalog, so the chapter stays valid across
    // the waits below.
    const std::shared_ptr<const Chapter> chapter(catalog, found);
    const bool hasIntro = ChapterScenes::PlaysIntro(mode) && !chapter->IntroAnimation.empty();
    // Returns before the view is pushed, so that no empty screen appears when there is nothing to
    // play.
    if (!hasIntro && ChapterScenes::PartRange(found, mode).Count == 0)
        co_return;
    const ScreenPtr view = _needs.Cutscenes->View();
    if (view)
        co_await _needs.Navigator->Push(view);
    // The view is closed even when a scene fails; otherwise it would stay above the screens that
    // follow.
    co_await Finally([&] { return PlayParts(chapter, mode); },
                     [&]() -> Task<> {
                         if (view)
                             co_await _needs.Navigator->Close(*view);
                     });
}

// A missing song map costs only the change of music. The caller passes the null on to
// `MusicSelection`, and the scenes still play.
std::shared_ptr<const ChapterSongMap> ChapterScenesPlayer::LoadSongs()
{
    try {
        return _needs.Resources->Load<const ChapterSongMap>("CHAPSONG.DAT");
    } catch (const Errors::Error& error) {
        _logger.LogWarning("ChapterScenesPlayer: CHAPSONG.DAT did not load ({Message}); chapter books will keep "
                           "whatever music is playing.",
                           error.what());
        return nullptr;
    }
}

Task<> ChapterScenesPlayer::PlayParts(std::shared_ptr<const Chapter> chapter, ChapterScenesMode mode)
{
    if (ChapterScenes::PlaysIntro(mode) && !chapter->IntroAnimation.empty())
        co_await _needs.Cutscenes->PlayCutsceneAsync(chapter->IntroAnimation);
    const auto songs = LoadSongs();
    const auto [first, count] = ChapterScenes::PartRange(chapter.get(), mode);
    for (std::size_t i = first; i < first + count; i++) {
        // Index 1 is the second part, so in full mode the summary comes after the first part and
        // before the second. A chapter with one part shows none.
        if (i == 1 && mode == ChapterScenesMode::Full)
            co_await ShowSummaryAsync(chapter->Number);
        // Parts count from 0 here but from 1 in the song map: the first part asks for song 1.
        co_await _needs.Music->PlayTrackAsync(
            MusicSelection::ForChapterBook(songs.get(), chapter->Number, static_cast<int>(i) + 1));
        const ChapterPart part = chapter->Parts[i];
        if (!part.Book.empty())
            co_await _needs.Books->ShowBookAsync(part.Book);
        if (!part.Animation.empty())
            co_await _needs.Cutscenes->PlayCutsceneAsync(part.Animation);
    }
}

Task<> ChapterScenesPlayer::ShowSummaryAsync(int chapter)
{
    constexpr int firstSummary = 1600181;
    // Clears the marker of an earlier use, as the map is a shared screen.
    _needs.Map->Marker = {};
    co_await _needs.Navigator->Push(_needs.Map);
    // The dialog number is the constant plus the chapter: chapter 2 shows 1600183. The map closes
    // even if the dialog fails.
    co_await Finally([&]() -> Task<> { co_await _needs.Dialogs->ShowById(firstSummary + chapter); },
                     [&] { return _needs.Navigator->Close(*_needs.Map); });
}

} // namespace Quillmere
