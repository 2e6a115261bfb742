#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IInputLayerStack;
class SaveGameDirectoryService;
class SaveGameService;

/// Asks the player, then saves the game as the bookmark of the folder where it was last saved.
class BookmarkFlow final : public OwnsFlows {
public:
    BookmarkFlow(std::shared_ptr<GameSession> session, std::shared_ptr<IDialogManager> dialogs,
                 std::shared_ptr<SaveGameDirectoryService> saves, std::shared_ptr<SaveGameService> writer,
                 std::shared_ptr<IInputLayerStack> keys)
        : _session(std::move(session)), _dialogs(std::move(dialogs)), _saves(std::move(saves)),
          _writer(std::move(writer)), _keys(std::move(keys))
    {
    }

    Task<> RunAsync();

private:
    Task<> WriteAsync(std::string folder);
    /// Ends at that time, in real seconds, or when the player presses anything.
    Task<> LetReadAsync(double end) const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IDialogManager> _dialogs;
    const std::shared_ptr<SaveGameDirectoryService> _saves;
    const std::shared_ptr<SaveGameService> _writer;
    const std::shared_ptr<IInputLayerStack> _keys;
};

} // namespace Quillmere
