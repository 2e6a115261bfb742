#pragma once

#include <span>
#include <string>

/// Which people of the old game have a portrait, how its files are called, and which six the old game kept in memory.
namespace Quillmere::ActorFaceCache {

inline constexpr int Slots = 6;
inline constexpr int FirstFacelessActor = 49;
inline constexpr int PreparedPaletteMarker = 63;

constexpr bool HasFace(int actorNumber)
{
    return actorNumber < FirstFacelessActor;
}
constexpr bool IsRemembered(int actorNumber)
{
    return actorNumber < FirstFacelessActor;
}
/// "ACT007.BMP", and "ACT007A.BMP" for the character sheet.
std::string BitmapNameFor(int actorNumber, bool isAlternate);
/// "ACT007.PAL"
std::string PaletteNameFor(int actorNumber);
constexpr bool PaletteIsPrepared(int firstPaletteByte)
{
    return firstPaletteByte == PreparedPaletteMarker;
}
/// The slot that has the actor, else the last free one; -1 for none. A free slot holds 0.
int SlotFor(int actorNumber, std::span<const int> cachedActors);

} // namespace Quillmere::ActorFaceCache
