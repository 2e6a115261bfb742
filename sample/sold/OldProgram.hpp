#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"

namespace Quillmere::Sample {

/// Makes a stand-in for the old program, with the words and tables that the game reads from it. It can't be run.
Data EncodeOldProgram(const CombatAffinityTables& tables);

} // namespace Quillmere::Sample
