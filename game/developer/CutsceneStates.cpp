/*
 * Plays books and cut-scenes in flows that log how each one ended. Books are awaited one by one.
 * For cut-scenes, a token tells the presenter how long to hold the last picture, and a callback
 * reports when the scene has reached that hold; one flow passes its own token, the other a new one
 * in each round.
 */
#include "game/developer/CutsceneStates.hpp"

#include "engine/base/Text.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"

namespace Quillmere {

std::vector<std::string> BookTestState::GetAllBokFiles() const
{
    // The fallback is only for a listing that throws. A folder without books gives an empty list,
    // and RunAsync then shows nothing.
    try {
        std::vector<std::string> books;
        const auto folder = ResourceProviderFactory::CreateResourceProvider(OrvResourceSettings::GamePath());
        for (const auto& [name, location] : folder->GetDictionary()) {
            // Only the comparison is in upper case; the name stays as the folder spells it.
            if (Upper(name).ends_with(".BOK"))
                books.push_back(name);
        }
        // Sorted as text, so C11.BOK comes before C2.BOK.
        std::ranges::sort(books);
        return books;
    } catch (const Error&) {
        _logger.LogError(std::current_exception(), "Failed to enumerate BOK files, falling back to C11.BOK.");
        return {"C11.BOK"};
    }
}

Task<> BookTestState::RunAsync()
{
    const std::vector<std::string> books = GetAllBokFiles();
    _logger.LogInformation("Entering BookTestState — found {Count} BOK files.", books.size());
    for (std::size_t i = 0; i < books.size(); i++) {
        _logger.LogInformation("Showing book {Index}/{Total}: {FileName}", i + 1, books.size(), books[i]);
        // A skipped book doesn't stop the loop; the next one follows.
        const bool isWhole = co_await _books->ShowBookAsync(books[i]);
        _logger.LogInformation("Book {FileName} {Result}.", books[i], isWhole ? "completed" : "was skipped");
    }
    _logger.LogInformation("BookTestState finished — all books shown.");
}

Task<> PlayCutsceneState::RunAsync(std::string scene, std::vector<std::string> tags)
{
    if (tags.empty()) {
        _logger.LogInformation("PlayCutsceneState: playing {Scene} in full.", scene);
        const auto scripts = _needs.Resources->Load<const AnimatorResource>(scene + ".ADS");
        // If the file is missing or has no animations, the tags stay empty and the presenter gets
        // them so.
        if (scripts && !scripts->Animations.empty())
            tags = {scripts->Animations.front().Tag};
    } else {
        _logger.LogInformation("PlayCutsceneState: playing {Scene} tags [{Tags}].", scene,
                               fmt::format("{}", fmt::join(tags, ", ")));
    }
    // A local copy lets the callback keep its own logger instead of pointing to this object.
    const auto logger = _logger;
    const bool isThere = co_await _needs.Cutscenes->PlayCutsceneTagsAsync({
        .Name = scene,
        .Tags = tags,
        .HoldUntil = CancelToken(),
        .OnGivenWay = [=] { logger.LogInformation("PlayCutsceneState: {Scene} finished; holding the frame.", scene); },
    });
    if (!isThere)
        _logger.LogInformation("PlayCutsceneState: {Scene} did not complete.", scene);
}

Task<> TestCutsceneState::RunAsync()
{
    _logger.LogInformation("Entering TestCutsceneState.");
    CancelSource before; // the play whose last picture stays until the next one has its own
    while (true) {
        _logger.LogInformation("Playing Test cutscene.");
        CancelSource end;
        // Shared with the callback, which can then write to it even after this round's variables
        // are gone.
        const auto hasGivenWay = std::make_shared<bool>(false);
        // Not awaited directly, since the play goes on holding its picture after the scene has
        // finished.
        const Task<bool> play = _cutscenes->PlayCutsceneTagsAsync({
            .Name = "G_MISC",
            .Tags = {"BACKGROUND", "DISPLAY"},
            .HoldUntil = end.Token(),
            .OnGivenWay = [hasGivenWay] { *hasGivenWay = true; },
        });
        // A play that fails may end without calling OnGivenWay, so waiting for the flag alone
        // could last forever.
        co_await Until([&] { return *hasGivenWay || play.IsDone(); });
        // Ends the hold of the round before. Done any earlier, its picture would go before this
        // round has one to show.
        before = std::move(end);
        if (*hasGivenWay)
            _logger.LogInformation("Test cutscene finished.");
        else
            _logger.LogWarning("Test cutscene did not complete successfully (was cancelled).");
        // Waits at least one update per round, so that a play which fails at once can't keep the
        // loop spinning within a frame.
        co_await NextUpdate();
    }
}

} // namespace Quillmere
