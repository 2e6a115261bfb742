#pragma once

#include <span>
#include <string>

/// Says which actors have a portrait, and in which files. The old game kept six portraits in memory.
namespace Quillmere::ActorFaceCache {

inline constexpr int Slots = 6;
inline constexpr int FirstFacelessActor = 49;
inline constexpr int PreparedPaletteMarker = 63;

constexpr bool HasFace(int actorNumber)
{
    return actorNumber < FirstFacelessActor;
}
constexpr bool IsRemembered(int actorNumber) // unused
{
    return actorNumber < FirstFacelessActor;
}
/// "ACT007.BMP", and "ACT007A.BMP" for the character sheet.
std::string BitmapNameFor(int actorNumber, bool isAlternate);
std::string PaletteNameFor(int actorNumber);           // unused
constexpr bool PaletteIsPrepared(int firstPaletteByte) // unused
{
    return firstPaletteByte == PreparedPaletteMarker;
}
/// The slot that has the actor, or the last free one; -1 for none. A free slot holds 0. Unused.
int SlotFor(int actorNumber, std::span<const int> cachedActors);

} // namespace Quillmere::ActorFaceCache
