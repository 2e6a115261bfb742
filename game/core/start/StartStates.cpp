/*
 * Holds the table of places to begin, each with a function that fetches its services only when it
 * runs. The table is built at the first call and stays until the program ends, so pointers from
 * Find remain valid.
 */
#include "game/core/start/StartStates.hpp"

#include "engine/base/Text.hpp"
#include "engine/services/Services.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/developer/DeveloperStates.hpp"

namespace Quillmere {

const std::vector<StartState>& StartStates::All()
{
    // The order matters: the first entry is where players begin when no state is named. The
    // chooser stores ids between runs, so a changed id loses its mark.
    static const std::vector<StartState> all{
        {"Intro Cutscene", "IntroCutsceneState", [](Services& s) { return s.Get<IGameFlow>().Boot(); }},
        {"Main Menu", "MainMenuState", [](Services& s) { return s.Get<IGameFlow>().ShowMainMenu(); }},
        {"New Game → Chapter Scenes", "ChapterScenesState",
         [](Services& s) { return s.Get<IGameFlow>().StartNewGame(true); }},
        {"New Game (skip scenes)", "NewGameState", [](Services& s) { return s.Get<IGameFlow>().StartNewGame(false); }},
        {"In-Game (World)", "InGameState", [](Services& s) { return s.Get<IGameFlow>().EnterWorld(); }},
        {"Books", "BookTestState", DeveloperStates::ShowBooks},
        {"Cut-scene", "PlayCutsceneState", DeveloperStates::PlayCutscene},
        {"Cut-scene Test", "TestCutsceneState", DeveloperStates::TestCutscene},
        {"Models", "ModelDebugState", DeveloperStates::ShowModels},
        {"Zones", "WorldTestState", DeveloperStates::ShowZones},
    };
    return all;
}

const StartState* StartStates::Find(std::string_view name)
{
    for (const StartState& state : All()) {
        // "main menu" and "MAINMENUSTATE" both find the second entry. An empty name matches none.
        if (SameIgnoringCase(state.Name, name) || SameIgnoringCase(state.Id, name))
            return &state;
    }
    return nullptr;
}

} // namespace Quillmere
