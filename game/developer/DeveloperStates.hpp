#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class Services;

/// Parts of the game by themselves, without a game in progress. The viewers end with the program.
namespace DeveloperStates {

Task<> ShowBooks(Services& services);
Task<> PlayCutscene(Services& services);
Task<> TestCutscene(Services& services);
Task<> ShowModels(Services& services);
Task<> ShowZones(Services& services);

} // namespace DeveloperStates

} // namespace Quillmere
