/*
 * Gives names to creature numbers and groups some of them with tests that also work at compile
 * time. The tests build on each other, so a number added to IsConjured makes that creature vanish
 * on death as well.
 */
#pragma once

/// The creatures that rules single out, by their numbers in all tables.
namespace Quillmere::CreatureIds {

// These numbers are keys into the tables' data, so the gaps between them must stay.
inline constexpr int VorrGash = 19;
inline constexpr int Gravewalker = 22;
inline constexpr int RisingGravewalker = 23; // becomes a Gravewalker when it rises again
inline constexpr int FenDrossik = 26;
inline constexpr int ServitorOfMorvalde = 28;
inline constexpr int TorGiant = 29;
inline constexpr int DeepGiant = 31;
inline constexpr int CaveGiant = 32;
inline constexpr int RimeGiant = 33;
inline constexpr int Scorpion = 39;
inline constexpr int BulldrakeWyvern = 41;
inline constexpr int GrandsireWyvern = 42;
inline constexpr int HatchlingWyvern = 43;
inline constexpr int Spider = 44;
inline constexpr int Beasthound = 46;
inline constexpr int Troll = 48;
inline constexpr int Dread = 49;
inline constexpr int WindElemental = 54;
inline constexpr int ConjuredStriker = 56;
inline constexpr int ConjuredShooter = 57;
inline constexpr int Murkswimmer = 58;

constexpr bool IsConjured(int creature)
{
    return creature == ConjuredStriker || creature == ConjuredShooter;
}
// True for 49, 56 and 57, and false for every other number, named here or not.
constexpr bool VanishesOnDeath(int creature)
{
    return creature == Dread || IsConjured(creature);
}

} // namespace Quillmere::CreatureIds
