/*
 * Registers the services of the world in the container: the handlers for objects, the viewport,
 * the lighting, the bags on the ground, the model converters, the hotspots and the runtime.
 * Services that need more than plain construction come with a factory, which takes what it needs
 * from the container it is given. Where a value may change or should be fetched late, the factory
 * passes on a callback instead of the value.
 */
#include "game/core/Composition.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/services/Services.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/world/model/scene/GltfModelConverter.hpp"
#include "game/world/model/scene/ModelConverterRegistry.hpp"
#include "game/world/model/scene/ZoneSceneBuilder.hpp"
#include "game/world/play/GroundBagService.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "game/world/triggers/HotspotService.hpp"
#include "game/world/triggers/objects/ContainerHandler.hpp"
#include "game/world/triggers/objects/DoorHandler.hpp"
#include "game/world/triggers/objects/GraveHandler.hpp"
#include "game/world/triggers/objects/MachineHandlers.hpp"
#include "game/world/triggers/objects/PitHandler.hpp"
#include "game/world/triggers/objects/WayHandlers.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

static void ComposeObjects(Services& services)
{
    services.Single<WorldInteractionHandlers>([](Services& s) {
        // Filled once and given to each of the handlers below, which thus start from the same set
        // of needs.
        const auto needs = s.Fill<ObjectHandler::Needs>();
        const auto packs = s.Share<IPackVisits>();
        // Looks the runtime up only when a handler calls it, so making the handlers does not ask
        // for it yet. If the runtime in turn needs the handlers, an early request would go round
        // in a circle. The container is captured by reference and must outlive the handlers.
        const auto world = [&s]() -> WorldRuntime& { return s.Get<WorldRuntime>(); };
        const auto others = s.Fill<ContainerHandler::Others>();
        return std::make_shared<WorldInteractionHandlers>(WorldInteractionHandlers{{
            std::make_shared<ContainerHandler>(needs, others),
            std::make_shared<DoorHandler>(needs, packs, world),
            std::make_shared<BuildingHandler>(needs, packs, s.Share<ILocationScenePlayer>()),
            std::make_shared<TunnelHandler>(needs),
            std::make_shared<TraversalHandler>(needs, packs),
            std::make_shared<GraveHandler>(needs, packs),
            std::make_shared<PitHandler>(needs, world),
            std::make_shared<CatapultHandler>(needs),
            std::make_shared<RiftMachineHandler>(needs),
        }});
    });
    services.Single<WorldInteractionController>();
}

void ComposeWorld(Services& services)
{
    ComposeObjects(services);
    ComposeFights(services);
    services.Single<WorldViewport>([](Services& s) {
        return std::make_shared<WorldViewport>(
            [resources = s.Share<IResourceProviderService>()] { return resources->Load<const StartData>("START.DAT"); },
            [window = s.Share<IWindow>()] {
                // Read anew at each call, so the viewport gets the window's present size after a
                // resize.
                return Vec2{static_cast<float>(window->Width()), static_cast<float>(window->Height())};
            });
    });
    services.Single<WorldLightingService, GameSession, PartyUpkeepService, Assets>();
    services.Single<GroundBagService, GameSession>();
    services.Single<ModelConverterRegistry>([](Services& s) {
        auto registry = std::make_shared<ModelConverterRegistry>();
        // Both endings belong to the same format, as text and as binary, so one converter serves
        // them.
        const auto gltf = std::make_shared<GltfModelConverter>(s.Share<Scene>());
        registry->Register(".gltf", gltf);
        registry->Register(".glb", gltf);
        return registry;
    });
    services.Single<ZoneSceneBuilder>();
    services.Single<WaysOut>();
    services
        .Single<HotspotService>([](Services& s) {
            // The dice come from the engine's random source; the other needs are left at their
            // defaults in what Fill() is given.
            return std::make_shared<HotspotService>(s.Fill<HotspotService::Needs>({.Dice = EngineRandom().AsDice()}));
        })
        .As<IHotspotService>();
    // Registered under both types, because the object handlers ask for the class itself and other
    // users for the interface.
    services.Single<WorldRuntime>().As<WorldRuntime, IWorldRuntime>();
}

} // namespace Quillmere
