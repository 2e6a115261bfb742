#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <vector>

namespace Quillmere {

struct ChapterSongEntry {
    std::int16_t Book1Song = 0;
    std::int16_t Book2Song = 0;

    bool operator==(const ChapterSongEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(ChapterSongEntry, (), (Book1Song, Book2Song))

/// CHAPSONG.DAT: the songs for the two books of each chapter. The first book opens the chapter, the second ends it.
struct ChapterSongMap {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int NoChange = -999; // the current song goes on

    std::string Id;
    std::vector<ChapterSongEntry> Entries; // the first is chapter 1

    bool operator==(const ChapterSongMap&) const = default;
};
BOOST_DESCRIBE_STRUCT(ChapterSongMap, (), (Id, Entries))
extern template const TypeInfo& TypeOf<ChapterSongMap>();

} // namespace Quillmere
