#pragma once

#include <array>
#include <cstdint>

namespace Quillmere {

/// The spells that a character knows: a bit for each.
using KnownSpells = std::array<std::uint16_t, 3>;

/// Nobody knows a spell with another number than 0 to 47.
namespace SpellBook {

inline constexpr int BitsPerWord = 16;
inline constexpr int MaxSpellId = 47;

bool IsKnown(const KnownSpells& words, int spellId);
/// Teaches a spell. False when the character knows it already.
bool Learn(KnownSpells& words, int spellId);
void Forget(KnownSpells& words, int spellId);
int Count(const KnownSpells& words);
/// Two characters teach each other all they know. Answers how many spells both have gained together.
int Share(KnownSpells& a, KnownSpells& b);

} // namespace SpellBook

} // namespace Quillmere
