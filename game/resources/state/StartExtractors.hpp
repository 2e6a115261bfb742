/*
 * Declares the extractors for the starting state, each turning one stream into one record that
 * carries the given id.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/party/PartyData.hpp"
#include "game/records/party/Preferences.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/sounds/ChapterSongMap.hpp"

namespace Quillmere {

namespace ChapterDataExtractor {
// The map mark and the world position are derived from the chapter number and the start location,
// not stored.
ChapterStartData Extract(std::string_view id, Stream& resourceStream);
}
namespace ChapterSongMapExtractor {
ChapterSongMap Extract(std::string_view id, Stream& resourceStream);
}
namespace PreferencesExtractor {
Preferences Extract(std::string_view id, Stream& resourceStream);
}
namespace StartDataExtractor {
StartData Extract(std::string_view id, Stream& resourceStream);
}
namespace PartyExtractor {
// Reads to the end of the stream, so nothing but names may follow the actors.
PartyData Extract(std::string_view id, Stream& resourceStream);
}

} // namespace Quillmere
