#pragma once

#include "engine/base/Records.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"

namespace Quillmere {

/// The first bytes of a save, which lists of saves show.
struct SaveGameHeader {
    static constexpr int Size = SaveGameOffsets::HeaderSize;
    static constexpr int NameLength = SaveGameOffsets::HeaderNameLength;
    static constexpr int SupportedVersion = 22;

    std::string Name;
    std::int16_t ChapterNumber = 0;
    std::int16_t WorldX = 0; // the party's place on the full map, in pixels of 320 x 200; -1: none
    std::int16_t WorldY = 0;
    std::int16_t MapIcon = 0;
    std::int16_t Version = 0;

    bool IsSupportedVersion() const { return Version == SupportedVersion; }
    /// Saves without a name aren't listed, except bookmarks.
    bool HasName() const { return Name.find_first_not_of(' ') != Name.npos; }

    bool operator==(const SaveGameHeader&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameHeader, (), (Name, ChapterNumber, WorldX, WorldY, MapIcon, Version, IsSupportedVersion))

} // namespace Quillmere
