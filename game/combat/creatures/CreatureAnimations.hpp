#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

/// The rules by which all creatures move, for the whole game. Mods may change how long frames show and in which order
/// they play; what else they change is put back, with a line in the log.
namespace Quillmere::CreatureAnimations {

/// The game's own rules until others are loaded. Never null.
std::shared_ptr<const CreatureAnimationRules> Rules();
/// Loads the rules once; later calls do nothing. When loading fails, the game's own rules stay.
Task<> LoadAsync(std::shared_ptr<IResourceProviderService> provider);
/// Lets the next load read the rules again: mods have changed.
void Forget();

} // namespace Quillmere::CreatureAnimations
