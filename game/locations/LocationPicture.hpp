#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;
struct AnimatorResource;
struct GdsScene;

/// The animated picture of a room. The previous room's picture stays until the new one is there.
class LocationPicture final : public OwnsFlows {
public:
    LocationPicture(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<ICutscenePresenter> cutscenes)
        : _resources(std::move(resources)), _cutscenes(std::move(cutscenes))
    {
    }

    /// Plays number `script` of the room's animations, 0 for none, and before it the one for coming in, which is seen
    /// only the first time. Ends when the room may speak, though its picture may still move, and say more by
    /// `interrupt`. False when the room has no such scripts.
    Task<bool> ShowAsync(std::shared_ptr<const GdsScene> scene, int script, CutsceneTags::Interruption interrupt);
    void End();

private:
    std::vector<std::string> TagsOf(const AnimatorResource* scripts, int script) const;

    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<ICutscenePresenter> _cutscenes;
    const Logger _logger = Logger::For<LocationPicture>();
    std::shared_ptr<const GdsScene> _scene;
    int _script = 0;
    CancelSource _shown;
    bool _hasEnded = false;
};

} // namespace Quillmere
