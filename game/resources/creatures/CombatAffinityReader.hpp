#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"

#include <array>
#include <optional>

namespace Quillmere {

/// Reads the creatures' resistances and weaknesses from the old game's program.
namespace CombatAffinityReader {

/// The address at which the program is loaded. All addresses below include it.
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

/// The table at ClassGroupModifierAddress. Only the one supported edition has these numbers there.
inline constexpr std::array<int, 12> ExpectedModifiers = {0, -1, -1, -2, -1, 0, -1, -2, -1, -1, 0, -2};

/// Throws InvalidOperation for any other program.
CombatAffinityTables Read(std::span<const std::byte> exe, std::string_view id);
int FileOffset(std::span<const std::byte> exe, int address);

bool IsProgram(std::string_view fileName);
inline constexpr std::int64_t MostBytes = 16 << 20; // larger programs are others
/// Whether this is the program that `Read` takes. Its name differs between copies.
bool Knows(std::span<const std::byte> exe);
/// The whole file, if `Knows` says so.
std::optional<Data> TryLoad(const Path& file);

} // namespace CombatAffinityReader

namespace CombatAffinityExtractor {

CombatAffinityTables Extract(std::string_view id, Stream& resourceStream);

} // namespace CombatAffinityExtractor

} // namespace Quillmere
