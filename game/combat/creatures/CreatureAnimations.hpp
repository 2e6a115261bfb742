#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

/// The rules by which all creatures move, for the whole game. Mods may change how long frames show and in which order
/// they play; what else they change is put back, with a line in the log.
namespace Quillmere::CreatureAnimations {

/// Those that come with the game until others are loaded. Never null.
std::shared_ptr<const CreatureAnimationRules> Rules();
/// Once is enough; more do no harm. Without a result the rules that come with the game stay.
Task<> LoadAsync(std::shared_ptr<IResourceProviderService> provider);
/// The next load asks again: mods have changed.
void Forget();

} // namespace Quillmere::CreatureAnimations
