#include "game/locations/GdsSceneLoader.hpp"

#include "game/assets/IResourceCache.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

Task<std::shared_ptr<const GdsScene>> GdsSceneLoader::LoadAsync(GdsSceneRules::Room room) const
{
    const auto resolved = GdsSceneRules::ResolveSubScene(room, [this](int key) { return ReadFlag(key); });
    return _resources->GetOrLoadAsync<const GdsScene>(GdsSceneRules::ResourceName(resolved));
}

std::optional<int> GdsSceneLoader::ArrivalHotspot(const GdsScene& scene) const
{
    return GdsSceneRules::ArrivalHotspot(scene, Chapter());
}

std::vector<int> GdsSceneLoader::VisibleHotspots(const GdsScene& scene) const
{
    std::vector<int> visible;
    for (int i = 0; i < std::ssize(scene.Hotspots); i++) {
        const GdsHotspot& hotspot = scene.Hotspots[i];
        if (!GdsSceneRules::IsHiddenIn(hotspot, Chapter()) && GatePasses(hotspot.VisibilityGate))
            visible.push_back(i);
    }
    return visible;
}

int GdsSceneLoader::Chapter() const
{
    return std::max<int>(1, _session->Progress.Chapter);
}

int GdsSceneLoader::ReadFlag(int key) const
{
    return _session->Story.GetGlobalValue(key).value_or(0);
}

/// Rooms have only two kinds of conditions. A hotspot with any other condition is visible.
bool GdsSceneLoader::GatePasses(const ConditionPtr& gate) const
{
    if (const auto* const flag = dynamic_cast<const FlagCondition*>(gate.get()))
        return (ReadFlag(flag->Flag) != 0) == flag->Set;
    if (const auto* const range = dynamic_cast<const VarCondition*>(gate.get())) {
        const int value = ReadFlag(GlobalKeys::Vars + range->Var);
        return value >= range->Min && (!range->Max || value <= *range->Max);
    }
    return true;
}

} // namespace Quillmere
