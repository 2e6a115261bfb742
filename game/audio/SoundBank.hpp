#pragma once

#include "engine/audio/Synthesizer.hpp"
#include "engine/tasks/Task.hpp"

#include <functional>

/// The instruments with which songs are played. When they can't be loaded, the game goes on without music.
namespace Quillmere::SoundBank {

/// Reads the instruments at first use. Null when they can't be used.
std::shared_ptr<const SoundFont> FontOrNull();
/// Does the same as FontOrNull without holding up the game.
Task<std::shared_ptr<const SoundFont>> LoadAsync();

/// The key under which a mod can replace the instruments.
inline constexpr std::string_view Address = "Audio/GeneralUser-GS";
/// Uses a mod's instruments instead of the usual ones, if they can be loaded.
void Prefer(const Path& file);

/// For tests: reads the instruments from `source`.
void ReadFrom(std::function<std::vector<std::byte>()> source);

} // namespace Quillmere::SoundBank
