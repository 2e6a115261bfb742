#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

/// The rules by which all creatures are animated. Mods may change how long pictures show and in which direction they
/// play. Other changes are undone, with a line in the log.
namespace Quillmere::CreatureAnimations {

/// The game's own rules until Load is called. Never null.
std::shared_ptr<const CreatureAnimationRules> Rules();
/// Loads the rules once; later calls do nothing. When loading fails, the game's own rules stay.
void Load(IResourceProviderService& resources);
/// Makes the next Load read the rules again. To be called when mods have changed. Unused.
void Forget();

} // namespace Quillmere::CreatureAnimations
