#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/saves/SaveGameHeader.hpp"

namespace Quillmere {
class BinaryReader;
struct FullMapIcon;
struct SaveGame;
struct SaveGameContainerData;
struct SaveGameStateData;
struct SaveGameWorldData;
} // namespace Quillmere

/// Reads saves: a header of 100 bytes and a body.
namespace Quillmere::SaveGameExtractor {

/// The file from which new games start. It has only the body, and perhaps some bytes after it.
inline constexpr std::string_view NewGame = "STARTUP.GAM";

/// Refuses nothing that can be read: GameStateLoader knows what it asks of a save.
SaveGame Extract(std::string_view id, Stream& resourceStream);
std::shared_ptr<const SaveGame> ExtractShared(std::string_view id, Stream& resourceStream);
/// Reads from the stream's position, and doesn't check whether the file is a save.
SaveGameHeader ReadHeader(Stream& stream);

FullMapIcon BuildFullMapMarker(std::int16_t worldX, std::int16_t worldY, std::int16_t mapIcon);
/// A header with only the fields for the party's map marker.
SaveGameHeader HeaderFieldsFor(const FullMapIcon& marker);

SaveGameStateData ParseStateData(BinaryReader& reader);
SaveGameWorldData ParseWorldData(BinaryReader& reader);
SaveGameContainerData ParseContainer(BinaryReader& reader);

/// Returns `offset` as counted from the start of the block with all zones' containers, or -1 outside the block. Some
/// saves count it from the start of the body.
int NormalizeZoneContainerOffset(int offset, int blockLength);

} // namespace Quillmere::SaveGameExtractor
