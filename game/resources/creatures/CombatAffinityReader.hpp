#pragma once

#include "game/records/creatures/CombatAffinityTables.hpp"

#include <array>
#include <span>

namespace Quillmere {

class Stream;

/// Finds the tables of affinities in the old game's own program. A player who has it can fight by its numbers.
namespace CombatAffinityReader {

/// Where tables stand is counted from here, as when the program is loaded.
inline constexpr int LoadBias = 0x10000;

inline constexpr int ClassGroupModifierAddress = 0x3B646;
inline constexpr int ClassCombatGroupAddress = 0x3B65E;
inline constexpr int WeaknessAddress = 0x3B6D4;
inline constexpr int ResistanceAddress = 0x3B754;
inline constexpr int StatCheckThresholdAddress = 0x3B246;
inline constexpr int AiFleeThresholdAddress = 0x3B258;

inline constexpr int ClassCombatGroupCount = 59;
inline constexpr int StatCheckThresholdCount = 9;
inline constexpr int AiFleeThresholdCount = 10;

/// The modifiers of the one edition whose addresses these are.
inline constexpr std::array<int, 12> ExpectedModifiers = {0, -1, -1, -2, -1, 0, -1, -2, -1, -1, 0, -2};

/// Throws InvalidOperation for any other program.
CombatAffinityTables Read(std::span<const std::byte> exe, std::string_view id);
int FileOffset(std::span<const std::byte> exe, int address);

} // namespace CombatAffinityReader

namespace CombatAffinityExtractor {

CombatAffinityTables Extract(std::string_view id, Stream& resourceStream);

} // namespace CombatAffinityExtractor

} // namespace Quillmere
