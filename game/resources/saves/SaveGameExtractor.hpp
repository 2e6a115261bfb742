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

/// Saves: a header of 100 bytes and a body. The game from which new games start has only the body.
namespace Quillmere::SaveGameExtractor {

/// Also reads saves of other versions with this layout: ask for `IsSupportedVersion`.
SaveGame Extract(std::string_view id, Stream& resourceStream);
/// Extracts a save as a session takes it.
std::shared_ptr<const SaveGame> ExtractShared(std::string_view id, Stream& resourceStream);
/// Reads from where the stream stands, whatever the file is.
SaveGameHeader ReadHeader(Stream& stream);

FullMapIcon BuildFullMapMarker(std::int16_t worldX, std::int16_t worldY, std::int16_t mapIcon);
/// The header's fields of the party's mark; the others are left empty.
SaveGameHeader HeaderFieldsFor(const FullMapIcon& marker);

// Each of these reads its block, or one record, from where the reader stands.
SaveGameStateData ParseStateData(BinaryReader& reader);
SaveGameWorldData ParseWorldData(BinaryReader& reader);
SaveGameContainerData ParseContainer(BinaryReader& reader);

/// Turns an offset from the start of the block or of the body into one from the start of the block; -1 when it is
/// neither.
int NormalizeZoneContainerOffset(int offset, int blockLength);

} // namespace Quillmere::SaveGameExtractor
