/*
 * Declares encoders that share one name: the type of the record passed in decides which layout is
 * written.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/party/Preferences.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/sounds/ChapterSongMap.hpp"

namespace Quillmere::Sample {

Data Encode(const ChapterStartData&);
Data Encode(const ChapterSongMap&);
Data Encode(const Preferences&);
Data Encode(const StartData&);

} // namespace Quillmere::Sample
