/*
 * Follows a request for a sound down to the samples that come out, with no sound device. The
 * fixture feeds a playback manager with generated songs, advances the loop and the output by hand
 * and measures the loudness and pitch of the last tenth of a second. Fades, replaced songs and the
 * limited number of effect players thus show up as numbers. Time passes only where a test advances
 * it, so a check depends on the waits before it. The ambient tests at the end need no output and
 * look at cues and dice instead.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Files.hpp"
#include "game/audio/AmbientSoundDriver.hpp"
#include "game/audio/AudioLevels.hpp"
#include "game/audio/MenuSoundService.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedSounds.hpp"
#include "tests/support/SquareBank.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

constexpr int Rate = 44100;

/// Sounds that last two seconds, or for ever, each a note of its own.
class Sounds final : public IResourceProviderService {
public:
    void Add(const std::string& id, int note, bool loops = false)
    {
        auto sound = std::make_shared<AudioResource>();
        sound->Id = id;
        sound->Name = "Sound " + id;
        sound->IsLooping = loops;
        // The note starts at once, ends after 127 ticks through a note-on with velocity 0, and the
        // track ends one tick later. These 128 ticks are 4 beats of 32, which take two seconds at
        // MIDI's default of 120 beats a minute.
        sound->Variants[0].MidiData = SongOf(32, {{0, 0x90, note, 100, 127, 0x90, note, 0, 1, 0xFF, 0x2F, 0}});
        all[id] = sound;
    }

    std::map<std::string, std::shared_ptr<AudioResource>> all;

protected:
    bool IsThere(const std::string& key, const TypeInfo&) const override { return all.contains(key); }
    std::shared_ptr<void> Get(const std::string& key, const TypeInfo&) override
    {
        // Asks first, as all[key] alone would add an empty entry for an unknown sound.
        return all.contains(key) ? all[key] : nullptr;
    }
};

/// A recording of a tenth of a second.
Data Crackle()
{
    ByteWriter wave;
    // Unsigned 8-bit mono at 8000 samples a second, of which 800 follow.
    wave.Text("RIFF", 4).U32(0).Text("WAVE", 4).Text("fmt ", 4).U32(16).U16(1).U16(1).U32(8000).U32(0).U16(0).U16(8);
    wave.Text("data", 4).U32(800);
    // Swings evenly about 128, the silence of 8-bit waves, with 20 samples to a turn: 8000 / 20 =
    // 400 turns a second.
    for (int i = 0; i < 800; i++)
        wave.U8(i % 20 < 10 ? 100 : 156);
    return wave.Take();
}

class Options final : public IPreferencesService {
public:
    const Preferences& Current() const override { return current; }
    void EnsureLoaded() override {}
    Preferences GetDefaults() override { return Preferences(); }
    void Apply(const Preferences& working) override
    {
        // Stored before the signal is raised, so that whoever hears it reads the new preferences.
        current = working;
        Changed.Raise();
    }

    Preferences current;
};

/// Songs lie an octave apart, so that one hears which one plays.
class SoundPlayback : public testing::Test, public TestLoop {
protected:
    SoundPlayback()
    {
        // The bank's source is shared by the whole program and one test replaces it, so it is set
        // again for each test.
        SoundBank::ReadFrom(SquareBank);
        for (int i = 0; i < 8; i++)
            sounds->Add(std::to_string(i + 1), 57 + 5 * i);
        // Notes 69, 81 and 93 are 440, 880 and 1760 turns a second, which After reports as 400,
        // 900 and 1800.
        sounds->Add("1001", 69, true);
        sounds->Add("1002", 81, true);
        sounds->Add("1003", 93, true);
        playback = std::make_shared<MidiPlaybackManager>(
            output, sounds, options,
            MidiPlaybackManager::Settings{.SfxPoolSize = 6, .Driver = SoundDriver::SoundBlaster});
        menu = std::make_shared<MenuSoundService>(playback, sounds);
    }

    struct Heard {
        float loudest = 0;
        float power = 0;
        int pitch = 0; // turns a second, to the nearest hundred
    };
    /// Plays so long and listens to the last tenth of a second.
    Heard After(double seconds)
    {
        std::vector<float> last;
        for (int i = 0; i < std::lround(seconds * 60); i++) {
            // Tasks go on in the loop and samples come from the output, so both advance in small
            // turns. Otherwise a change of song would be heard at the wrong time.
            Frames(1);
            std::ranges::copy(output->Advance(Step), std::back_inserter(last));
        }
        // A short wait yields less than a tenth of a second: 0.03 seconds are 2 frames, or 1470
        // samples, and then all of them are kept.
        last.erase(last.begin(), last.end() - std::min<std::ptrdiff_t>(std::ssize(last), Rate / 10));
        Heard heard;
        int turns = 0;
        for (std::size_t i = 1; i < last.size(); i++) {
            heard.loudest = std::max(heard.loudest, std::abs(last[i]));
            heard.power += last[i] * last[i];
            // A crossing upwards through zero marks one turn of the wave.
            turns += last[i - 1] <= 0 && last[i] > 0;
        }
        // Right only if a full tenth was heard: 44 turns give 4.4, which is rounded to 4 and
        // reported as 400.
        heard.pitch = static_cast<int>(std::lround(turns / 10.0) * 100);
        return heard;
    }

    std::shared_ptr<AudioOutput> output = AudioOutput::ByHand(Rate, 1);
    std::shared_ptr<Sounds> sounds = std::make_shared<Sounds>();
    std::shared_ptr<Options> options = std::make_shared<Options>();
    std::shared_ptr<MidiPlaybackManager> playback;
    std::shared_ptr<MenuSoundService> menu;
    LogLines log;
};

} // namespace

TEST_F(SoundPlayback, AModsBankIsPreferredUnlessItIsNone)
{
    const TestFolder mod;
    const Data square = SquareBank();
    WriteFile(mod / "good.sf2", std::string_view(reinterpret_cast<const char*>(square.data()), square.size()));
    WriteFile(mod / "bad.sf2", "no sounds");
    // The usual bank fails on purpose, so that a bank found here can only be the mod's.
    SoundBank::ReadFrom([]() -> Data { throw Errors::NotFound("the usual one"); });
    SoundBank::Prefer(mod / "good.sf2");
    EXPECT_TRUE(SoundBank::FontOrNull());

    // The usual one is read from the program's first moment on, and may come after the mod's was found.
    SoundBank::ReadFrom([]() -> Data { throw Errors::NotFound("the usual one"); });
    const auto usual = SoundBank::LoadAsync();
    SoundBank::Prefer(mod / "good.sf2");
    EXPECT_TRUE(Finish(usual));

    SoundBank::ReadFrom(SquareBank);
    // This file holds no bank, so the usual one has to step in.
    SoundBank::Prefer(mod / "bad.sf2");
    EXPECT_TRUE(SoundBank::FontOrNull());
}

TEST_F(SoundPlayback, ASongBeginsWhenTheOldOneHasFadedOut)
{
    // The task yields the track that was current before, or -1 for none.
    EXPECT_EQ(Finish(playback->PlayTrackAsync(1001)), -1);
    const float full = After(0.5).loudest;
    EXPECT_GT(full, 0.01f);

    const Task<int> change = playback->PlayTrackAsync(1002);
    const Heard fading = After(1);
    EXPECT_EQ(fading.pitch, 400);
    EXPECT_LT(fading.loudest, full * 0.5f);
    const Heard next = After(1);
    EXPECT_EQ(next.pitch, 900);
    EXPECT_NEAR(next.loudest, full, full * 0.2f);
    EXPECT_EQ(change.Result(), 1001);

    EXPECT_EQ(Finish(playback->PlayTrackAsync(-999)), 1002) << "a question changes nothing";
    // Stopping now reports this track instead of 1002, the one that really played.
    playback->LingerTarget = 1001;
    EXPECT_EQ(Finish(playback->PlayTrackAsync(-1)), 1001) << "the song that a dialogue will hand back to";
    EXPECT_EQ(After(0.2).loudest, 0) << "nothing of the faded song is left";
    EXPECT_EQ(playback->CurrentTrack(), -1);
}

TEST_F(SoundPlayback, ASongThatFadesNeverSwellsUpAgain)
{
    Finish(playback->PlayTrackAsync(1001));
    const float full = After(0.5).loudest;
    // The requests come 0.4 seconds apart, so the check below falls 1.3 seconds after the first.
    // The song can be under a fifth by then only if later requests join the fade in progress; a
    // fade begun anew would make it louder again.
    for (const int track : {1002, -1, 1003}) { // out of an inn, out of the town, into a fight
        Forget(playback->PlayTrackAsync(track));
        After(0.4);
    }
    const Heard fading = After(0.1);
    EXPECT_EQ(fading.pitch, 400);
    EXPECT_LT(fading.loudest, full * 0.2f);
    const Heard next = After(0.5);
    EXPECT_EQ(next.pitch, 1800);
    EXPECT_NEAR(next.loudest, full, full * 0.2f);

    for (const int track : {-1, 1077}) { // a song that this copy lacks
        Forget(playback->PlayTrackAsync(track));
        After(0.4);
    }
    EXPECT_LT(After(0.1).loudest, full * 0.6f);
    EXPECT_EQ(After(1.5).loudest, 0);
}

TEST_F(SoundPlayback, SongsHaveTheNotesThatSuitTheBank)
{
    AudioResource& song = *sounds->all["1001"];
    const AudioDataResource low = std::exchange(song.Variants, {})[0];
    // Notes are added card by card and the earlier ones stay, so a new row has to win against
    // them: card 0 beats 12, and 7 beats 0. The third row holds a volume change but no note, so
    // card 0 is still chosen.
    const struct {
        std::uint8_t card;
        AudioDataResource notes;
        int pitch;
    } cases[] = {{12, low, 400},
                 {0, sounds->all["1002"]->Variants[0], 900},
                 {7, {.MidiData = SongOf(32, {{0, 0xB0, 7, 100, 1, 0xFF, 0x2F, 0}})}, 900}, // only sets the card up
                 {7, sounds->all["1003"]->Variants[0], 1800}};
    for (const auto& c : cases) {
        song.Variants[c.card] = c.notes; // better than those before
        playback->PlaySong(sounds->all["1001"]);
        EXPECT_EQ(After(0.5).pitch, c.pitch) << int{c.card};
    }
}

TEST_F(SoundPlayback, RapidRequestsEndInTheNewest)
{
    Finish(playback->PlayTrackAsync(1001));
    std::vector<Task<int>> requests;
    // All four fall into the first song's fade. Only the last may remain, but the tasks of the
    // others have to finish too, or whoever awaits them would hang.
    for (const int track : {1002, 1001, 1002, 1003}) {
        requests.push_back(playback->PlayTrackAsync(track));
        After(0.05);
    }
    EXPECT_EQ(After(3).pitch, 1800);
    EXPECT_EQ(playback->CurrentTrack(), 1003);
    for (const auto& request : requests)
        EXPECT_TRUE(request.IsDone());

    const Task<int> late = playback->PlayTrackAsync(1001);
    const float fading = After(1).loudest;
    // Takes over while 1001 is still fading. Neither that fade nor the pending request may touch
    // the new song afterwards.
    playback->PlaySong(sounds->all["1002"]);
    const Heard scene = After(3);
    EXPECT_EQ(scene.pitch, 900) << "a cut-scene's own song stays";
    EXPECT_GT(scene.loudest, fading * 1.5f);
    EXPECT_EQ(playback->CurrentTrack(), 1002);
    EXPECT_TRUE(late.IsDone());
}

TEST_F(SoundPlayback, ASeventhEffectLeavesTheSixAlone)
{
    float before = 0;
    for (int i = 1; i <= 6; i++) {
        menu->Cue(i);
        // Power grows with each sound of another pitch, whereas the peak depends on how the waves
        // happen to meet.
        const float power = After(0.1).power;
        EXPECT_GT(power, before) << i;
        before = power;
    }
    EXPECT_EQ(log.Text().find("No available SFX"), std::string::npos);
    menu->Cue(7);
    After(0.1);
    for (int i = 1; i <= 7; i++)
        EXPECT_EQ(playback->IsSfxPlaying(std::to_string(i)), i < 7) << i;
    EXPECT_NE(log.Text().find("No available SFX MIDI player for Sound 7"), std::string::npos) << log.Text();

    // Longer than the two seconds a sound lasts, so the six players are free again.
    After(2.5);
    menu->Cue(7); // takes the player that sound 1 had
    // The player has changed hands, so stopping sound 1 must not silence sound 7.
    menu->StopCue(1);
    EXPECT_GT(After(0.2).loudest, 0.001f);
    menu->StopCue(7);
    EXPECT_LT(After(0.5).loudest, 0.001f);
}

TEST_F(SoundPlayback, RepeatsFollowEachOther)
{
    // The 2 counts the repeats after the first time. Three times two seconds make 6, so 5.5 is too
    // early and 6.7 is enough.
    const Task<> three = menu->CueAndWaitAsync(1, 2);
    After(5.5);
    EXPECT_FALSE(three.IsDone());
    EXPECT_GT(After(0.2).loudest, 0.001f);
    After(1);
    EXPECT_TRUE(three.IsDone());

    // Two rounds of two seconds make 4, after which the wait ends although the sound loops.
    const Task<> endless = menu->CueAndWaitAsync(1001, 1);
    After(4.5);
    EXPECT_TRUE(endless.IsDone()) << "whoever waits for a sound without end is let go";
    EXPECT_LT(After(0.5).loudest, 0.001f) << "and it doesn't outlive the game";
}

TEST_F(SoundPlayback, ARecordedFireBurnsUntilItIsPutOut)
{
    sounds->Add("9", 60, true);
    sounds->all["9"]->Variants[0].WavData = Crackle();
    // Asked for twice, yet a single StopSound has to end it.
    for (int time = 0; time < 2; time++)
        playback->PlaySfx(sounds->all["9"]);
    const float loudness = After(0.2).loudest;
    EXPECT_GT(loudness, 0.01f);
    EXPECT_NEAR(After(3).loudest, loudness, 0.001f);
    EXPECT_TRUE(playback->IsSfxPlaying("9"));
    playback->StopSound("9");
    EXPECT_FALSE(playback->IsSfxPlaying("9"));
    EXPECT_EQ(After(0.2).loudest, 0);
}

TEST_F(SoundPlayback, ABirdIsSofterThanABlow)
{
    for (const char* what : {"notes", "a sample"}) {
        SCOPED_TRACE(what);
        menu->Cue(1);
        const float blow = After(0.2).loudest;
        menu->StopCue(1);
        After(0.5);
        menu->CueSoftly(1, 0.25f);
        EXPECT_NEAR(After(0.2).loudest, blow / 4, blow / 40);
        menu->Cue(1);
        EXPECT_GT(After(0.2).loudest, blow * 0.9f) << "it is as loud as ever after the bird";
        After(3);
        // The first pass plays notes; this gives sound 1 a recording for the second.
        sounds->all["1"]->Variants[0].WavData = Crackle();
    }
}

TEST_F(SoundPlayback, LevelsAndPreferencesActAtOnce)
{
    Finish(playback->PlayTrackAsync(1001));
    After(0.5); // the song begins softly
    const float full = After(0.2).loudest;
    AudioLevels::SetMusic(AudioLevels::Music() / 2);
    After(0.03); // a level is reached within a buffer, or it would click
    EXPECT_NEAR(After(0.1).loudest, full / 2, full * 0.1f);

    options->Apply({.GameMusic = false});
    EXPECT_LT(After(0.5).loudest, 0.001f);
    Finish(playback->PlayTrackAsync(1001));
    EXPECT_LT(After(0.5).loudest, 0.001f);
    options->Apply({});
    Finish(playback->PlayTrackAsync(1001));
    // The bound is low because the song has only just begun, and it begins softly.
    EXPECT_GT(After(0.1).loudest, full / 4) << "the song that was asked for meanwhile";
}

TEST_F(SoundPlayback, TellsWhatPlaysAndHowLoud)
{
    EXPECT_EQ(playback->SongPlaying(), std::nullopt);
    EXPECT_EQ(playback->SampleVolume(), -1);
    std::vector<std::string> cues;
    const Connection asked = menu->CueRequested.Connect([&](int sound) { cues.push_back(fmt::format("+{}", sound)); });
    const Connection ended = menu->CueStopped.Connect([&](int sound) { cues.push_back(fmt::format("-{}", sound)); });
    menu->Cue(1);
    // There is no sound 99 and it was never cued, but the signal is raised all the same.
    menu->StopCue(99);
    EXPECT_EQ(cues, (std::vector<std::string>{"+1", "-99"}));
    Finish(playback->PlayTrackAsync(1001));
    EXPECT_EQ(playback->SongPlaying(), "1001");
    EXPECT_EQ(playback->SongVolume(), AudioLevels::Music());
    EXPECT_EQ(playback->SfxPlayerVolumes(), std::vector<float>(6, AudioLevels::Sound()));
}

TEST_F(SoundPlayback, DamagedSoundsAreSilenceAndOneLine)
{
    // Twenty bytes end before the first note of a MIDI file, as its two headers alone take 22.
    sounds->all["1"]->Variants[0].MidiData->resize(20);
    sounds->all["2"]->Variants.clear();
    for (const int id : {1, 2, 99}) {
        menu->Cue(id);
        playback->StopSound(std::to_string(id));
    }
    playback->PlaySong(sounds->all["1"]);
    Finish(playback->PlayTrackAsync(1077));
    EXPECT_EQ(After(0.2).loudest, 0);
    // One warning for each of the three cues, one for the damaged song and one for the missing
    // track. Stopping sounds that never began adds none.
    EXPECT_EQ(std::ranges::count_if(log.All(), [](const auto& line) { return line.starts_with("Warning"); }), 5)
        << log.Text();
}

TEST_F(SoundPlayback, ThePreviewNeverTakesASongsPlace)
{
    sounds->Add("1015", 81, true);
    playback->StartPreviewSong();
    EXPECT_EQ(After(0.2).pitch, 900);
    playback->StopPreviewSong();
    EXPECT_LT(After(0.5).loudest, 0.001f);
    Finish(playback->PlayTrackAsync(1001));
    // The preview gives way to a song in progress, so the pitch stays at 400 instead of 900.
    playback->StartPreviewSong();
    EXPECT_EQ(After(1).pitch, 400);
}

TEST_F(SoundPlayback, TheLandHasItsSounds)
{
    const auto session = std::make_shared<GameSession>();
    session->Progress.Chapter = 1;
    session->Place.CurrentZone = 1;
    Random random(7);
    const struct {
        const char* what;
        bool isUnderground;
        int chapter, hour;
        std::set<int> sounds;
    } cases[] = {
        {"by day", false, 1, 12, {52, 53, 54}},
        {"by night", false, 1, 1, {51, 90}},
        {"in the mine", true, 1, 12, {3}},
        {"in the last chapter", false, 8, 12, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto cues = std::make_shared<ScriptedSounds>();
        AmbientSoundDriver driver(session, cues, random.AsDice());
        session->Progress.Chapter = c.chapter;
        driver.Tick(1); // no zone yet
        driver.EnterZone(c.isUnderground);
        // Game time counts in steps of two seconds, so an hour has 3600 / 2 = 1800 of them.
        session->Progress.GameTimeIn2Seconds = c.hour * 1800; // the party may have come at another hour
        // Ten minutes at 60 frames a second, long enough for each sound of the place to turn up
        // with this seed.
        for (int frame = 0; frame < 10 * 60 * 60; frame++)
            driver.Tick(Step);
        EXPECT_EQ(std::set(cues->heard.begin(), cues->heard.end()), c.sounds);
        driver.StopPlaying();
        EXPECT_EQ(std::set(cues->stopped.begin(), cues->stopped.end()), c.sounds);
    }
}

TEST(AmbientSounds, DrawTheirDiceInTheOldOrder)
{
    const auto session = std::make_shared<GameSession>();
    session->Progress.Chapter = 1;
    session->Progress.GameTimeIn2Seconds = 12 * 1800;
    std::vector<int> bounds;
    // Notes the bound of each roll and answers 0, so the test sees which dice are drawn and in
    // what order.
    const Dice zeros = [&](int below) {
        bounds.push_back(below);
        return 0;
    };
    // Above ground five dice are drawn even if some of them don't affect the sound. Leaving one
    // out would shift the rolls after it and change what a given seed plays.
    const struct {
        bool isUnderground;
        int sound;
        std::vector<int> bounds;
    } cases[] = {{true, 3, {180, 50}}, {false, 52, {110, 100, 2, 3, 54}}}; // the last one is for the loudness
    for (const auto& c : cases) {
        const auto cues = std::make_shared<ScriptedSounds>();
        AmbientSoundDriver driver(session, cues, zeros);
        driver.EnterZone(c.isUnderground);
        // Even when the dice say zero the first tick stays silent, and the second brings the
        // sound.
        EXPECT_EQ(driver.Tick(0.01), -1);
        EXPECT_EQ(driver.Tick(0.01), c.sound);
        // Takes the bounds and empties the list for the next case.
        EXPECT_EQ(std::exchange(bounds, {}), c.bounds);
        EXPECT_EQ(cues->softly, std::vector{10 / 127.f});
    }
}

} // namespace Quillmere
