/*
 * Reads and changes the bits that stand for known spells. A spell's number divided by 16 gives its
 * word and the remainder its bit, so spell 35 is bit 3 of word 2.
 */
#include "game/rules/spells/SpellBook.hpp"

#include <bit>

namespace Quillmere::SpellBook {

namespace {

constexpr bool Exists(int spellId)
{
    return spellId >= 0 && spellId <= MaxSpellId;
}

constexpr std::uint16_t Mask(int spellId)
{
    return static_cast<std::uint16_t>(1 << spellId % BitsPerWord);
}

constexpr std::size_t WordOf(int spellId)
{
    return static_cast<std::size_t>(spellId / BitsPerWord);
}

} // namespace

bool IsKnown(const KnownSpells& words, int spellId)
{
    // The range test must come first: it keeps the index inside the array.
    return Exists(spellId) && (words[WordOf(spellId)] & Mask(spellId)) != 0;
}

bool Learn(KnownSpells& words, int spellId)
{
    if (!Exists(spellId) || IsKnown(words, spellId))
        return false;
    words[WordOf(spellId)] |= Mask(spellId);
    return true;
}

void Forget(KnownSpells& words, int spellId)
{
    // The XOR flips the bit, so without this test forgetting an unknown spell would teach it.
    if (IsKnown(words, spellId))
        words[WordOf(spellId)] ^= Mask(spellId);
}

int Count(const KnownSpells& words)
{
    int count = 0;
    for (const std::uint16_t word : words)
        count += std::popcount(word);
    return count;
}

int Share(KnownSpells& a, KnownSpells& b)
{
    const int before = Count(a) + Count(b);
    for (std::size_t i = 0; i < a.size(); i++)
        a[i] = b[i] = a[i] | b[i];
    // Both now hold the union: with 3 and 4 spells, 2 of them shared, that is 5 + 5 - 7 = 3
    // gained.
    return Count(a) + Count(b) - before;
}

} // namespace Quillmere::SpellBook
