#include "game/ui/travel/BookmarkFlow.hpp"

#include "engine/input/Devices.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/LocalTime.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/menus/SaveLoadMenuBase.hpp"

namespace Quillmere {

using namespace BookmarkSave;

using namespace std::string_view_literals;

/// Warns of the bookmark that would be lost, which may be another player's. Empty when it is this game's own.
static std::string WhatIsReplaced(const Path& bookmark, const std::string& folder, const GameSession& running)
{
    const auto writtenAt = WrittenAt(bookmark);
    if (!writtenAt || running.Bookmark == GameSession::SaveLocation{folder, Slot, writtenAt})
        return {};
    const std::string time =
        LocalTime(std::chrono::file_clock::to_sys(*writtenAt)).substr(0, "yyyy-MM-dd HH:mm"sv.size());
    return UiTemplates::Format(UiTemplates::BookmarkReplaced, {{"time", time}});
}

Task<> BookmarkFlow::RunAsync()
{
    const Connection held = _session->HoldParty();
    const auto place = _session->SavedAt();
    const auto folders = _saves->ListDirectories(); // the folder may have been removed since
    if (!CanSave(place && std::ranges::find(folders, place->Directory, &SaveDirectoryInfo::Name) != folders.end())) {
        co_await _dialogs->ShowById(NoSlotDialog);
        co_return;
    }
    const Path bookmark = _saves->SlotFullPath(place->Directory, Slot).value();
    std::optional<std::filesystem::file_time_type> replaced;
    do {
        replaced = WrittenAt(bookmark);
        if (!co_await _dialogs->ShowAcceptOrCancelById(VerifyPromptDialog,
                                                       WhatIsReplaced(bookmark, place->Directory, *_session))) {
            co_await _dialogs->ShowById(VerifyDeclinedDialog);
            co_return;
        }
    } while (WrittenAt(bookmark) != replaced); // another computer has set one meanwhile
    co_await WriteAsync(place->Directory);
}

/// Whether the player has pressed anything in this frame.
static bool HasPress(const Devices& hands)
{
    return !hands.AllWentDown().empty() ||
           std::ranges::find(hands.Pointers(), PointerInput::Down, &PointerInput::kind) != hands.Pointers().end();
}

Task<> BookmarkFlow::WriteAsync(std::string folder)
{
    bool goesOn = false; // the player, who may hold a key since before the page has opened
    const Connection listens =
        FrameLoop::Current().Each(FramePhase::Input, [&] { goesOn = goesOn || HasPress(*_hands); });
    const DialogPlayPtr accepted = _dialogs->ResolveById(VerifyAcceptedDialog);
    const Task<bool> writing = _writer->SaveAsync(folder, Slot, std::string(HeaderName)); // while the page opens
    if (accepted)
        co_await _dialogs->DisplayEntry(accepted);
    constexpr double moment = 1; // as long as a disk of those days took
    const Time& now = FrameLoop::Current().Now();
    const double end = now.realSeconds + moment;
    const bool isWritten = co_await writing;
    if (isWritten)
        co_await Until([&] { return now.realSeconds >= end || goesOn; });
    _dialogs->ClearDialog();
    if (isWritten) {
        SaveLoadMenuBase::ForgetLastGame();
        co_return;
    }
    Logger::For<BookmarkFlow>().LogError("Bookmark write failed for {Dir}.", folder);
    co_await _dialogs->ShowById(WriteFailedDialog);
}

} // namespace Quillmere
