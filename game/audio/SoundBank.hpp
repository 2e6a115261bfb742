#pragma once

#include "engine/audio/Synthesizer.hpp"
#include "engine/tasks/Task.hpp"

#include <functional>

/// The instruments that all players of the process share. When they can't be used, the log says so once, and the game
/// goes on without music.
namespace Quillmere::SoundBank {

/// Reads the instruments at first use. Null when they can't be used.
std::shared_ptr<const SoundFont> FontOrNull();
/// FontOrNull, but the game goes on while the file is read.
Task<std::shared_ptr<const SoundFont>> LoadAsync();

/// Where a mod puts a bank of its own.
inline constexpr std::string_view Address = "Audio/GeneralUser-GS";
/// Puts a mod's bank in the place of the usual one, unless it can't be used.
void Prefer(const Path& file);

/// For tests: where the bytes come from, in place of the bank that the program was built for.
void ReadFrom(std::function<std::vector<std::byte>()> source);

} // namespace Quillmere::SoundBank
