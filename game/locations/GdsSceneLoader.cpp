/*
 * Loads a room and works out which of its hotspots count now, from the chapter and the story
 * values of the session. VisibleHotspots keeps its draws in the caller's map, so the same map has
 * to be passed throughout a visit; a fresh one draws again.
 */
#include "game/locations/GdsSceneLoader.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/Conditions.hpp"

namespace Quillmere {

std::shared_ptr<const GdsScene> GdsSceneLoader::Load(GdsSceneRules::Room room) const
{
    // Story flags can lead to another sub-scene, so the resource name comes from the resolved
    // room, not from the one asked for.
    const auto resolved = GdsSceneRules::ResolveSubScene(room, [this](int key) { return ReadFlag(key); });
    return _resources->Load<const GdsScene>(GdsSceneRules::ResourceName(resolved));
}

std::optional<int> GdsSceneLoader::ArrivalHotspot(const GdsScene& scene) const
{
    return GdsSceneRules::ArrivalHotspot(scene, Chapter());
}

std::vector<int> GdsSceneLoader::VisibleHotspots(const GdsScene& scene, Lots& lots) const
{
    const Conditions::GlobalReader read = [&](int key) {
        if (!GlobalKeys::IsIn(key, GlobalKeys::Draws, GlobalKeys::DrawCount))
            return _session->Story.GetGlobalValue(key);
        // The new key, not the value, tells that a draw is due, so an empty result is kept too and
        // not drawn again.
        const auto [lot, isNew] = lots.try_emplace(key);
        if (isNew)
            lot->second = _session->Story.GetGlobalValue(key);
        return lot->second;
    };
    const int actor = _session->Marching.EventActor; // questions about goods change whom the next talk names
    std::vector<int> visible;
    for (int i = 0; i < std::ssize(scene.Hotspots); i++) {
        const GdsHotspot& hotspot = scene.Hotspots[i];
        if (!GdsSceneRules::IsHiddenIn(hotspot, Chapter()) &&
            Conditions::GatePasses(hotspot.VisibilityGate.get(), read))
            visible.push_back(i);
    }
    _session->Marching.EventActor = actor;
    return visible;
}

int GdsSceneLoader::Chapter() const
{
    // A chapter below 1 counts as the first.
    return std::max<int>(1, _session->Progress.Chapter);
}

int GdsSceneLoader::ReadFlag(int key) const
{
    // A value that is not set reads as 0 here, while the gates in VisibleHotspots get it as empty.
    return _session->Story.GetGlobalValue(key).value_or(0);
}

} // namespace Quillmere
