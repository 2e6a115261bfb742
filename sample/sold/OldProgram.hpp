#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"

namespace Quillmere::Sample {

/// What the game looks for in the old program, at its places: all its words, and the tables. It can't be run.
Data EncodeOldProgram(const CombatAffinityTables& tables);

} // namespace Quillmere::Sample
