/*
 * Answers which song fits a place, fight, performance or book, by fixed rules and without state.
 * Callers must tell NoTrack, which means silence, from QueryOnly, which leaves the current song
 * alone.
 */
#include "game/audio/rules/MusicSelection.hpp"

#include "game/audio/rules/MusicPlayback.hpp"

namespace Quillmere {

namespace {
constexpr int PoorLute = 1008;
constexpr int FairLute = 1040;
constexpr int FineLute = 1039;
constexpr int SplendidLute = 1007;
} // namespace

int MusicSelection::ForZone(int locationKind, int zone, int chapter)
{
    constexpr int underground = 2;
    // The order decides: underground comes before the zone, and the zone before the chapter.
    if (locationKind == underground)
        return UndergroundTrack;
    if (zone == ZoneWithOwnTrack)
        return ZoneSixTrack;
    return chapter == FinalChapter ? FinalChapterTrack : MusicPlayback::NoTrack;
}

int MusicSelection::ForCombat(int roll, bool isCombatMusicEnabled)
{
    if (!isCombatMusicEnabled)
        return MusicPlayback::NoTrack;
    // A roll outside the array gives the last song: 3 gives 1043, just as 2 does.
    return roll >= 0 && roll < std::ssize(CombatTracks) ? CombatTracks[roll] : CombatTracks.back();
}

// The limits differ from those of ForTavernPerformance. That is meant.
int MusicSelection::ForLutePractice(int bardingSkill)
{
    // A skill of 45 still gets the poor song here, but the fair one in a tavern.
    return bardingSkill <= 45 ? PoorLute : bardingSkill <= 65 ? FairLute : bardingSkill <= 80 ? FineLute : SplendidLute;
}

int MusicSelection::ForTavernPerformance(int bardingSkill)
{
    return bardingSkill < 45 ? PoorLute : bardingSkill < 65 ? FairLute : bardingSkill < 85 ? FineLute : SplendidLute;
}

int MusicSelection::ForChapterBook(const ChapterSongMap* songs, int chapter, int part)
{
    // Chapters count from 1, entries from 0.
    if (!songs || chapter < 1 || chapter > std::ssize(songs->Entries) || (part != 1 && part != 2))
        return MusicPlayback::QueryOnly;
    const ChapterSongEntry& entry = songs->Entries[chapter - 1];
    return part == 1 ? entry.Book1Song : entry.Book2Song;
}

int MusicSelection::ForBookPage(int displayNumber)
{
    return displayNumber == BookPageA   ? BookPageTrackA
           : displayNumber == BookPageB ? BookPageTrackB
                                        : MusicPlayback::QueryOnly;
}

} // namespace Quillmere
