#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class Services;

/// Shows parts of the game to developers, without a game in progress. ShowModels and ShowZones never end.
namespace DeveloperStates {

Task<> ShowBooks(Services& services);
Task<> PlayCutscene(Services& services);
Task<> TestCutscene(Services& services);
Task<> ShowModels(Services& services);
Task<> ShowZones(Services& services);

} // namespace DeveloperStates

} // namespace Quillmere
