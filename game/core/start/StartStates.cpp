#include "game/core/start/StartStates.hpp"

#include "engine/base/Text.hpp"
#include "game/core/IGameFlow.hpp"

namespace Quillmere {

const std::vector<StartState>& StartStates::All()
{
    static const std::vector<StartState> all{
        {"Intro Cutscene", "IntroCutsceneState", [](IGameFlow& flow) { return flow.Boot(); }},
        {"Main Menu", "MainMenuState", [](IGameFlow& flow) { return flow.ShowMainMenu(); }},
        {"New Game → Chapter Scenes", "ChapterScenesState", [](IGameFlow& flow) { return flow.StartNewGame(true); }},
        {"New Game (skip scenes)", "NewGameState", [](IGameFlow& flow) { return flow.StartNewGame(false); }},
        {"In-Game (World)", "InGameState", [](IGameFlow& flow) { return flow.EnterWorld(); }},
    };
    return all;
}

const StartState* StartStates::Find(std::string_view name)
{
    for (const StartState& state : All()) {
        if (SameIgnoringCase(state.Name, name) || SameIgnoringCase(state.Id, name))
            return &state;
    }
    return nullptr;
}

} // namespace Quillmere
