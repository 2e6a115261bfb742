/*
 * Starts the developer views, each with a state object made from what Services hands out. The book
 * and cutscene entries return the task of the state itself, while the model and zone viewers go
 * through Stay, which holds on to the state after its own task has finished.
 */
#include "game/developer/DeveloperStates.hpp"

#include "engine/platform/IWindow.hpp"
#include "engine/services/Services.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/developer/CutsceneStates.hpp"
#include "game/developer/ModelDebugState.hpp"
#include "game/developer/WorldTestState.hpp"
#include "game/world/model/scene/ZoneSceneBuilder.hpp"

namespace Quillmere {

/// Keeps the state alive for as long as the program runs.
template <class State>
static Task<> Stay(std::shared_ptr<State> state)
{
    co_await state->RunAsync();
    // ModelDebugState::RunAsync returns at once, so without this endless wait the coroutine would
    // end, drop its reference and take the viewer with it.
    co_await Until([] { return false; });
}

Task<> DeveloperStates::ShowBooks(Services& services)
{
    return std::make_shared<BookTestState>(services.Share<IBookScreens>())->RunAsync();
}

Task<> DeveloperStates::PlayCutscene(Services& services)
{
    return std::make_shared<PlayCutsceneState>(services.Fill<PlayCutsceneState::Needs>())->RunAsync();
}

Task<> DeveloperStates::TestCutscene(Services& services)
{
    return std::make_shared<TestCutsceneState>(services.Share<ICutscenePresenter>())->RunAsync();
}

Task<> DeveloperStates::ShowModels(Services& services)
{
    // The 3D view begins where the panel ends, at 0.3 of the window's width.
    return Stay(std::make_shared<ModelDebugState>(
        services.Fill<ModelDebugState::Needs>({.View = {.Left = DeveloperPanel::Width}})));
}

Task<> DeveloperStates::ShowZones(Services& services)
{
    return Stay(std::make_shared<WorldTestState>(
        services.Fill<WorldTestState::Needs>({.Flight = {.View = {.Left = DeveloperPanel::Width}}})));
}

} // namespace Quillmere
