#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class Services;

/// Where a game can begin, by name: for developers, and for whoever names one at the start.
struct StartState {
    std::string Name; // "Main Menu"
    std::string Id;   // "MainMenuState"
    std::function<Task<>(Services&)> Run;
};

namespace StartStates {

const std::vector<StartState>& All();
/// By name or id, whatever the letters' case. Null for none.
const StartState* Find(std::string_view name);

} // namespace StartStates

} // namespace Quillmere
