/*
 * Declares four extractors, free functions that each read one creature resource from a stream and
 * give a record marked with the id they were called with.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/creatures/Creatures.hpp"

namespace Quillmere {

namespace MnamesExtractor {
CreatureNames Extract(std::string_view id, Stream& resourceStream);
}
namespace BNamesExtractor {
CreatureBitmaps Extract(std::string_view id, Stream& resourceStream);
}
namespace MonsterStatsExtractor {
MonsterStats Extract(std::string_view id, Stream& resourceStream);
}
namespace PartyCombatEntryExtractor {
PartyCombatEntries Extract(std::string_view id, Stream& resourceStream);
}

} // namespace Quillmere
