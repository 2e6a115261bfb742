#pragma once

#include "engine/tasks/OwnsFlows.hpp"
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

    /// The game goes on while the disk is busy. False, with a line in the log, when the slot stays as it was: because
    /// the disk refuses, the name is blank, no list would show the slot, or the party is lost.
    Task<bool> SaveAsync(std::string directoryName, int slotIndex, std::string saveName);

private:
    /// Each write waits for the one before.
    Task<bool> Write(Path path, Data bytes);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<SaveGameDirectoryService> _saves;
    std::shared_ptr<IResourceProviderService> _resources;
    std::shared_future<void> _lastWrite;
    Logger _logger = Logger::For<SaveGameService>();
};

} // namespace Quillmere
