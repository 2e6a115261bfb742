/*
 * Saves the bookmark in two stages. RunAsync holds the party still, checks that the folder of the
 * last save is still listed and asks the player, again if the bookmark on disk changes during the
 * question. WriteAsync then starts the save while the accepting page opens, and reports a failure
 * afterwards.
 */
#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class Devices;
class GameSession;
class IDialogManager;
class SaveGameDirectoryService;
class SaveGameService;

/// Asks the player, then saves the game as the bookmark of the folder where it was last saved.
class BookmarkFlow final : public OwnsFlows {
public:
    BookmarkFlow(std::shared_ptr<GameSession> session, std::shared_ptr<IDialogManager> dialogs,
                 std::shared_ptr<SaveGameDirectoryService> saves, std::shared_ptr<SaveGameService> writer,
                 std::shared_ptr<const Devices> hands)
        : _session(std::move(session)), _dialogs(std::move(dialogs)), _saves(std::move(saves)),
          _writer(std::move(writer)), _hands(std::move(hands))
    {
    }

    Task<> RunAsync();

private:
    // Takes the folder by value, so that the coroutine keeps its own copy while it waits.
    Task<> WriteAsync(std::string folder);

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IDialogManager> _dialogs;
    const std::shared_ptr<SaveGameDirectoryService> _saves;
    const std::shared_ptr<SaveGameService> _writer;
    const std::shared_ptr<const Devices> _hands;
};

} // namespace Quillmere
