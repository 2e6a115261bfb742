#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/log/Logger.hpp"

#include <future>

namespace Quillmere {

class GameSession;

/// Saves the running game.
class SaveGameService : public OwnsFlows {
public:
    SaveGameService(std::shared_ptr<GameSession> session, std::shared_ptr<ISaveGameDirectoryService> saves,
                    std::shared_ptr<IResourceProviderService> resources)
        : _session(std::move(session)), _saves(std::move(saves)), _resources(std::move(resources))
    {
    }

    /// False, with a line in the log, when it can't; what was in the slot before is still there. That is so for a blank
    /// name, for a slot that nobody lists, and for a party that is lost, too. The game goes on while the disk is busy.
    Task<bool> SaveAsync(std::string directoryName, int slotIndex, std::string saveName);

private:
    /// One after the other, in the order in which they were asked for.
    Task<bool> Write(Path path, Data bytes);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<ISaveGameDirectoryService> _saves;
    std::shared_ptr<IResourceProviderService> _resources;
    std::shared_future<void> _lastWrite;
    Logger _logger = Logger::For<SaveGameService>();
};

} // namespace Quillmere
