#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class ICutscenePresenter;
class IResourceCache;
struct GdsScene;

/// The animated picture of a room. The previous room's picture stays until the new one is there.
class LocationPicture final : public OwnsFlows {
public:
    LocationPicture(std::shared_ptr<IResourceCache> resources, std::shared_ptr<ICutscenePresenter> cutscenes)
        : _resources(std::move(resources)), _cutscenes(std::move(cutscenes))
    {
    }

    /// Plays the entry animation, then number `script`. The last picture stays. False when no picture can be shown.
    Task<bool> ShowAsync(std::shared_ptr<const GdsScene> scene, int script);
    void End();

private:
    Task<std::vector<std::string>> TagsOf(std::shared_ptr<const GdsScene> scene, int script) const;

    const std::shared_ptr<IResourceCache> _resources;
    const std::shared_ptr<ICutscenePresenter> _cutscenes;
    const Logger _logger = Logger::For<LocationPicture>();
    std::shared_ptr<const GdsScene> _scene;
    int _script = 0;
    CancelSource _shown;
    bool _hasEnded = false;
};

} // namespace Quillmere
