/*
 * Carries the session's single values between a save and the running game. `Read` takes them from
 * a decoded SaveGame, and `Write` puts them into a SavePatch at fixed offsets, so a stored value
 * that just one of them handles doesn't survive saving and loading. The map marker is read here
 * but not written here, because SaveGameWriter puts it into the header in front of the body.
 */
#include "game/core/saves/SavedValues.hpp"

#include "game/core/saves/SavePatch.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/records/WorldUp.hpp"
#include "game/records/saves/SaveGame.hpp"

namespace Quillmere {

namespace Offsets = SaveGameOffsets;

/// SaveGame's fields can't be renamed to match: mods may bring a save as a document with these names.
SessionValues SavedValues::Read(const SaveGame& save)
{
    const SaveGameStateData& from = save.Data->StateData;
    SessionValues game;
    game.Progress.Chapter = from.ChapterNumber;
    game.Progress.PartyGold = from.PartyGold;
    game.Progress.GameTimeIn2Seconds = from.GameTimeIn2Seconds;
    game.Progress.LastRestTicks = from.TimeSnapshot;
    game.Progress.PartyDeathState = from.PartyDeathState;
    game.Progress.ChapterTransitionPending = from.ChapterTransitionPending;
    game.Place.PreviousZone = from.PreviousZoneNumber;
    // The save has no separate field for the entered zone, so a loaded game counts as having
    // entered the zone that it stands in.
    game.Place.CurrentZone = game.Place.EnteredZone = from.CurrentZoneNumber;
    game.Place.PositionX = from.PositionX;
    game.Place.PositionY = from.PositionY;
    game.Place.PositionZ = from.PositionZ;
    game.Place.Rotation = from.CurrentZRotation;
    game.Place.LastSeenStepSpeed = from.LastSeenStepSpeed;
    game.Place.LastSeenGridStride = from.LastSeenGridStride;
    // Any number but 0 means true, so a 5 in the file becomes 1 when the game is saved again.
    game.Place.IsAutoTravelling = from.MovementData.IsAutoTraveling != 0;
    game.Place.SubTileStepCount = from.MovementData.SubTileStepCount;
    // Restores the sign of a 16-bit field: 65535 becomes -1, and `U16` in `Write` turns -1 back
    // into 65535.
    game.Place.TileBoundaryCrossed = Wrap<std::int16_t>(from.MovementData.TileBoundaryCrossed);
    game.Place.MapCameraZ = from.MovementData.MapCameraZ;
    game.Spells.PaletteEventMask = from.LightingStateData.ActiveSpellTimerFlags;
    game.Spells.CastMenuCasterSlot = from.LightingStateData.PartyMember;
    game.Spells.CastMenuSchool = from.LightingStateData.LastSpellSymbolFile;

    // The camera's zone isn't stored and is inferred, which needs `CurrentZone` and `MapCameraZ`
    // to be set already. In zone 3, a height of 500 gives 3, while a height of 0 means that there
    // is no camera position and gives -1.
    game.Place.MapCameraZone = game.Place.MapCameraZ != 0 ? game.Place.CurrentZone : -1;
    // A save without a marker gets a default one, so the session always has a value here.
    game.Place.MapMarker = save.FullMapMarker.value_or(FullMapIcon{});
    game.Place.MapIcon = save.MapIcon;
    game.Place.HeaderWorldX = save.WorldX;
    game.Place.HeaderWorldY = save.WorldY;
    return game;
}

void SavedValues::Write(SavePatch& to, const GameSession& game)
{
    // The choice of U8, U16 or U32 must match the width of the field in the save: a call that is
    // too wide overwrites the bytes behind it, and one that is too narrow leaves old upper bytes
    // standing.
    to.U16(Offsets::Chapter, game.Progress.Chapter);
    to.U32(Offsets::PartyGold, game.Progress.PartyGold);
    to.U32(Offsets::GameTimeIn2Seconds, game.Progress.GameTimeIn2Seconds);
    to.U32(Offsets::LastRestTicks, game.Progress.LastRestTicks);
    to.U8(Offsets::PartyDeathState, game.Progress.PartyDeathState);
    to.U8(Offsets::ChapterTransitionPending, game.Progress.ChapterTransitionPending);
    to.U8(Offsets::PreviousZone, game.Place.PreviousZone);
    to.U8(Offsets::CurrentZone, game.Place.CurrentZone);
    to.U32(Offsets::PositionX, game.Place.PositionX);
    to.U32(Offsets::PositionY, game.Place.PositionY);
    // The height is the one coordinate that is converted on its way out; X and Y go in as they
    // are.
    to.U32(Offsets::PositionZ, WorldUp::ToOriginal(game.Place.PositionZ));
    to.U16(Offsets::Rotation, game.Place.Rotation);
    to.U16(Offsets::LastSeenStepSpeed, game.Place.LastSeenStepSpeed);
    to.U16(Offsets::LastSeenGridStride, game.Place.LastSeenGridStride);
    to.U16(Offsets::IsAutoTravelling, game.Place.IsAutoTravelling);
    to.U8(Offsets::SubTileStepCount, game.Place.SubTileStepCount);
    to.U16(Offsets::TileBoundaryCrossed, game.Place.TileBoundaryCrossed);
    to.U32(Offsets::MapCameraZ, game.Place.MapCameraZ);
    to.U16(Offsets::PaletteEventMask, game.Spells.PaletteEventMask);
    to.U16(Offsets::CastMenuCasterSlot, game.Spells.CastMenuCasterSlot);
    to.U16(Offsets::CastMenuSchool, game.Spells.CastMenuSchool);

    // `Read` needs no lines for these: they follow from the position.
    to.U8(Offsets::WorldX, game.Place.WorldX());
    to.U8(Offsets::WorldY, game.Place.WorldY());
}

} // namespace Quillmere
