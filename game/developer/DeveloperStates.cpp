#include "game/developer/DeveloperStates.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/services/Services.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Panel.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/developer/CutsceneStates.hpp"
#include "game/developer/ModelDebugState.hpp"
#include "game/developer/WorldTestState.hpp"
#include "game/world/model/scene/ZoneSceneBuilder.hpp"

namespace Quillmere {

/// The flow holds the state, which the player drives from then on.
template <class State>
static Task<> Stay(std::shared_ptr<State> state)
{
    co_await state->RunAsync();
    co_await Until([] { return false; });
}

Task<> DeveloperStates::ShowBooks(Services& services)
{
    return std::make_shared<BookTestState>(services.Share<IBookScreens>())->RunAsync();
}

Task<> DeveloperStates::PlayCutscene(Services& services)
{
    return std::make_shared<PlayCutsceneState>(
               PlayCutsceneState::Needs{services.Share<ICutscenePresenter>(), services.Share<IResourceCache>()})
        ->RunAsync();
}

Task<> DeveloperStates::TestCutscene(Services& services)
{
    return std::make_shared<TestCutsceneState>(services.Share<ICutscenePresenter>())->RunAsync();
}

Task<> DeveloperStates::ShowModels(Services& services)
{
    return Stay(std::make_shared<ModelDebugState>(ModelDebugState::Needs{
        .World = services.Share<Scene>(),
        .Assets = services.Share<Assets>(),
        .Resources = services.Share<IResourceProviderService>(),
        .Cache = services.Share<IResourceCache>(),
        .View = {services.Share<Ui::Panel>(), services.Share<IWindow>(), DeveloperPanel::Width},
        .Pointer = services.Share<IPointer>(),
        .Keys = services.Share<Devices>(),
    }));
}

Task<> DeveloperStates::ShowZones(Services& services)
{
    return Stay(std::make_shared<WorldTestState>(WorldTestState::Needs{
        .World = services.Share<Scene>(),
        .Builder = services.Share<ZoneSceneBuilder>(),
        .Resources = services.Share<IResourceProviderService>(),
        .Flight = ZoneFlight::NeedsOf(services, DeveloperPanel::Width),
    }));
}

} // namespace Quillmere
