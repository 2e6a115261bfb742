#pragma once

#include "engine/tasks/Task.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/log/Logger.hpp"

#include <future>

namespace Quillmere {

class GameSession;

class SaveGameService : public OwnsFlows {
public:
    SaveGameService(std::shared_ptr<GameSession> session, std::shared_ptr<SaveGameDirectoryService> saves,
                    std::shared_ptr<IResourceProviderService> resources)
        : _session(std::move(session)), _saves(std::move(saves)), _resources(std::move(resources))
    {
    }

    /// Writes while the game goes on. False, with a line in the log, when nothing was saved: writing fails, the name is
    /// blank, the party is dead or no game runs.
    Task<bool> SaveAsync(std::string directoryName, int slotIndex, std::string saveName);

private:
    /// Files are written one after another.
    Task<bool> Write(Path path, Data bytes);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<SaveGameDirectoryService> _saves;
    std::shared_ptr<IResourceProviderService> _resources;
    std::shared_future<void> _lastWrite;
    Logger _logger = Logger::For<SaveGameService>();
};

} // namespace Quillmere
