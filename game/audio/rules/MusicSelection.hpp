#pragma once

#include "game/records/sounds/ChapterSongMap.hpp"

#include <array>

/// Which song plays where. All answers are numbers of songs, MusicPlayback::NoTrack, or MusicPlayback::QueryOnly when
/// the current song goes on.
namespace Quillmere::MusicSelection {

inline constexpr int UndergroundTrack = 1004;
inline constexpr int ZoneWithOwnTrack = 6;
inline constexpr int ZoneSixTrack = 1022;
inline constexpr int FinalChapter = 8;
inline constexpr int FinalChapterTrack = 1029;
inline constexpr int MainMenuTrack = 1015;
inline constexpr std::array CombatTracks = {1034, 1005, 1043};

// Pages of books with a song of their own, by the number printed on them.
inline constexpr int BookPageA = 469;
inline constexpr int BookPageTrackA = 1061;
inline constexpr int BookPageB = 476;
inline constexpr int BookPageTrackB = 1041;

int ForZone(int locationKind, int zone, int chapter);
/// The roll is a place in CombatTracks.
int ForCombat(int roll, bool isCombatMusicEnabled);
int ForLutePractice(int bardingSkill);
int ForTavernPerformance(int bardingSkill);
/// Part 1 opens the chapter, part 2 closes it.
int ForChapterBook(const ChapterSongMap*, int chapter, int part);
int ForBookPage(int displayNumber);

} // namespace Quillmere::MusicSelection
