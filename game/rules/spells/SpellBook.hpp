#pragma once

#include <array>
#include <cstdint>

namespace Quillmere {

/// The spells that a character knows: a bit for each.
using KnownSpells = std::array<std::uint16_t, 3>;

/// Spells have the numbers 0 to 47. Other numbers are never known, and can't be learnt.
namespace SpellBook {

inline constexpr int BitsPerWord = 16;
inline constexpr int MaxSpellId = 47;

bool IsKnown(const KnownSpells& words, int spellId);
/// Teaches a spell. False when the character knows it already.
bool Learn(KnownSpells& words, int spellId);
void Forget(KnownSpells& words, int spellId); // unused
int Count(const KnownSpells& words);
/// Teaches each of two characters what the other one knows. Returns how many spells both have gained together.
int Share(KnownSpells& a, KnownSpells& b);

} // namespace SpellBook

} // namespace Quillmere
