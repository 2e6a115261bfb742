/*
 * Checks which song plays during and after a dialogue, with a jukebox that only remembers the last
 * track asked for. Each dialogue follows the same order: MusicAtOpen gives the song to return to,
 * the dialogue's audio is played, and RestoreMusic is given that song at the end. The enhanced
 * look lets the dialogue's song linger before the old one returns, so the song is read after one
 * second and again twelve seconds later.
 */
#include "game/dialogue/DialogMusic.hpp"

#include "game/options/GameOptions.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// Changes the song as soon as it is asked and returns the one from before. `asked` counts the
// requests, so a needless repeat shows even when the song stays the same.
class Jukebox final : public IMidiPlaybackManager {
public:
    Task<int> PlayTrackAsync(int track) override
    {
        asked++;
        const int before = std::exchange(song, track);
        return Start([before] { return before; });
    }
    int CurrentTrack() const override { return song; }

    int song = 1003, asked = 0;
};

TEST(DialogMusic, TheSongFromBeforeComesBack)
{
    const struct {
        const char* what;
        bool enhanced;
        std::function<void(DialogMusic&, Jukebox&)> meanwhile;
        // `atOnce` is the song one second after the first dialogue closes, or right after
        // `meanwhile` has run; `later` is the song twelve seconds on.
        int atOnce, later;
    } cases[] = {
        {"the old game changes at once", false, {}, 1003, 1003},
        {"the dialogue's song may linger", true, {}, 1007, 1003},
        {"another song wins", true, [](DialogMusic&, Jukebox& songs) { songs.song = 1020; }, 1020, 1020},
        {"the next dialogue comes back to the same", true,
         [](DialogMusic& music, Jukebox&) {
             // Opens a second dialogue while 1007 still lingers. MusicAtOpen has to give 1003
             // here, since 1007 would otherwise come back for good after 1009.
             const int before = music.MusicAtOpen();
             music.PlayDialogAudio(1009);
             music.RestoreMusic(before);
         },
         1009, 1003},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TestLoop loop;
        GameOptions::Enhanced.Set(c.enhanced);
        const auto songs = std::make_shared<Jukebox>();
        const auto music = std::make_shared<DialogMusic>(nullptr, songs);
        const int before = music->MusicAtOpen();
        music->PlayDialogAudio(1007);
        music->RestoreMusic(before);
        loop.Play(1);
        // An empty function tests as false, so cases without an interruption go straight on.
        if (c.meanwhile)
            c.meanwhile(*music, *songs);
        EXPECT_EQ(songs->song, c.atOnce);
        loop.Play(12);
        EXPECT_EQ(songs->song, c.later);
    }
}

TEST(DialogMusic, ASongThatFollowsTheLastWordsIsHeardInBothLooks)
{
    const auto sings = std::make_shared<PlayAudioAction>();
    sings->AudioId = 1007;
    sings->Timing = PlayAudioTiming::AfterActions;
    DialogEntry words{.Text = "Listen:"};
    words.Actions.push_back(sings);
    for (const bool isEnhanced : {false, true}) {
        SCOPED_TRACE(isEnhanced);
        TestLoop loop;
        GameOptions::Enhanced.Set(isEnhanced);
        const auto songs = std::make_shared<Jukebox>();
        const auto music = std::make_shared<DialogMusic>(nullptr, songs);
        const int before = music->MusicAtOpen();
        music->PlayEntryAudio(words, PlayAudioTiming::AfterActions);
        music->RestoreMusic(before);
        loop.Play(1);
        // Even the plain look lets this song be heard, because it only begins after the last
        // words. A song from earlier in the dialogue is replaced at once there.
        EXPECT_EQ(songs->song, 1007);
        loop.Play(12);
        EXPECT_EQ(songs->song, before);
    }
}

TEST(DialogMusic, ASongThatWasNotChangedDoesNotBeginAnew)
{
    const auto songs = std::make_shared<Jukebox>();
    DialogMusic music(nullptr, songs);
    // Nothing was played in between, so the jukebox must not be asked at all; asking for the same
    // track would start it again.
    music.RestoreMusic(music.MusicAtOpen());
    EXPECT_EQ(songs->asked, 0) << "it may have ended";
}

} // namespace

} // namespace Quillmere
