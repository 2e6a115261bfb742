#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class Services;

/// A place where the game can begin. Developers choose one, or name it on the command line.
struct StartState {
    std::string Name; // "Main Menu"
    std::string Id;   // "MainMenuState"
    std::function<Task<>(Services&)> Run;
};

namespace StartStates {

const std::vector<StartState>& All();
/// Finds a state by name or id, ignoring case. Null when there is none.
const StartState* Find(std::string_view name);

} // namespace StartStates

} // namespace Quillmere
