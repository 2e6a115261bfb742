#pragma once

#include "engine/audio/Synthesizer.hpp"
#include "engine/base/Files.hpp"
#include "engine/tasks/Task.hpp"

#include <functional>

/// The instruments that all players of the process share. When they can't be used, the log says so once, and the game
/// goes on without music.
namespace Quillmere::SoundBank {

/// Reads them at first use. Null when they can't be used.
std::shared_ptr<const SoundFont> FontOrNull();
/// The same, with the time-consuming half beside the game.
Task<std::shared_ptr<const SoundFont>> LoadAsync();

/// A bank of a mod takes the place of the usual one, unless it can't be used. Its address among the game's files:
inline constexpr std::string_view Address = "Audio/GeneralUser-GS";
void Prefer(const Path& file);

/// For tests: where the bytes come from, in place of the bank that the program was built for.
void ReadFrom(std::function<std::vector<std::byte>()> source);

} // namespace Quillmere::SoundBank
