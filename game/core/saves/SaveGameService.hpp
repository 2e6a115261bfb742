#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/log/Logger.hpp"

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

    /// False, with a line in the log, when it can't; what was in the slot before is still there.
    Task<bool> SaveAsync(std::string directoryName, int slotIndex, std::string saveName);

private:
    Task<> PlaceMapMarker();
    bool Write(const std::string& directoryName, int slotIndex, const std::string& saveName);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<ISaveGameDirectoryService> _saves;
    std::shared_ptr<IResourceProviderService> _resources;
    Logger _logger = Logger::For<SaveGameService>();
};

} // namespace Quillmere
