/*
 * Tests the way from the bytes of a song to the samples of an output: parsing, sequencing,
 * synthesis, and the mixing of songs and clips. Most tests render by hand at a fixed rate, so that
 * samples can be compared exactly or measured for silence, loudness and clicks; one opens a real
 * output with its own timing. RenderedIn gives the reference for a whole song, Band plays messages
 * and measures what follows, and Player puts a sequencer behind the lock that an audio thread
 * needs.
 */
#include "engine/audio/AudioOutput.hpp"
#include "engine/audio/ClipPlayer.hpp"
#include "engine/audio/Sequencer.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SquareBank.hpp"

#include <gtest/gtest.h>
#include <mutex>
#include <thread>

using namespace Quillmere;

namespace {

constexpr int Rate = 44100;

/// Two tracks at 64 ticks a second: a note from tick 16 to 32, and a second voice that sets its programme at once and
/// plays from tick 48 to 64 with running status.
Data TwoTracks()
{
    // Each event begins with the ticks since the one before. With 32 ticks a beat and the usual
    // half second for a beat, 64 ticks make a second. A note with loudness 0 ends it, and "16, 57,
    // 0" has no status of its own because it runs on 0x91.
    return SongOf(32, {{16, 0x90, 69, 100, 16, 0x90, 69, 0, 0, 0xFF, 0x2F, 0},
                       {0, 0xC1, 0, 48, 0x91, 57, 80, 16, 57, 0, 0, 0xFF, 0x2F, 0}});
}

struct Stereo {
    std::vector<float> left, right;

    bool operator==(const Stereo&) const = default;
};

Stereo RenderedIn(std::size_t buffer, std::size_t frames, bool loop = false)
{
    static const auto font = SoundFont::Parse(SquareBank());
    Synthesizer synthesizer(font, Rate);
    Sequencer sequencer(synthesizer);
    sequencer.Play(MidiFile::Parse(TwoTracks()), loop);
    Stereo sound{std::vector<float>(frames), std::vector<float>(frames)};
    for (std::size_t at = 0; at < frames; at += buffer) {
        // The last piece is shorter when the buffer does not divide the frames.
        const std::size_t count = std::min(buffer, frames - at);
        sequencer.Render(std::span(sound.left).subspan(at, count), std::span(sound.right).subspan(at, count));
    }
    // Without a loop the caller must ask for more than the song's one second, or it has not ended
    // yet.
    EXPECT_EQ(sequencer.Ended(), !loop);
    return sound;
}

TEST(MidiFile, HasItsTimesFromTicksAndTempo)
{
    const auto song = MidiFile::Parse(TwoTracks());
    EXPECT_DOUBLE_EQ(song->seconds, 1); // tick 64, without a tempo 64 a second
    // The programme and two notes with their ends, merged from both tracks by time. The marks for
    // the end of a track are not among them.
    ASSERT_EQ(song->events.size(), 5u);
    EXPECT_EQ(song->events[0].message, (MidiMessage{0xC1, 0, 0}));
    EXPECT_DOUBLE_EQ(song->events[1].seconds, 0.25);
    EXPECT_EQ(song->events[4].message, (MidiMessage{0x91, 57, 0}));

    // After one beat of half a second a beat lasts a whole one.
    const auto slower = MidiFile::Parse(SongOf(4, {{4, 0xFF, 0x51, 3, 0x0F, 0x42, 0x40, 4, 0x90, 60, 1}}));
    // The tempo, 0x0F4240, is a million microseconds a beat. Four ticks at the usual tempo take
    // 0.5 seconds and the next four a whole one. The tempo itself is no event, so the note is the
    // first.
    EXPECT_DOUBLE_EQ(slower->events[0].seconds, 1.5);
}

TEST(MidiFile, CutShortAnywhereIsRefused)
{
    Data song = TwoTracks();
    song.push_back(std::byte{0}); // bytes after the last track are fine
    EXPECT_NO_THROW(MidiFile::Parse(song));
    // The added byte is left out of the count, so the lengths run from nothing to one byte short
    // of the true song.
    for (std::size_t length = 0; length + 1 < song.size(); length++)
        EXPECT_THROW(MidiFile::Parse(std::span(song).first(length)), Errors::InvalidData) << length;
    // With no ticks to a beat, times could not be worked out.
    EXPECT_THROW(MidiFile::Parse(SongOf(0, {})), Errors::InvalidData);
    EXPECT_THROW(MidiFile::Parse(SongOf(32, {{0, 60, 1}})), Errors::InvalidData); // no status to run on
}

TEST(Sequencer, SoundsTheSameWhateverTheBuffers)
{
    // A second and a quarter, so that the song of one second ends within it.
    constexpr std::size_t frames = Rate * 5 / 4;
    const Stereo whole = RenderedIn(frames, frames);
    // 735 frames are a sixtieth of a second. The samples must be equal to the bit, so no event may
    // depend on where a buffer begins.
    for (const std::size_t buffer : {std::size_t{100}, std::size_t{735}, std::size_t{1024}})
        EXPECT_TRUE(RenderedIn(buffer, frames) == whole) << buffer;

    // The first note begins in the block that holds its quarter of a second.
    const auto onset = std::ranges::find_if(whole.left, [](float sample) { return std::abs(sample) > 0.001f; });
    EXPECT_NEAR(static_cast<double>(onset - whole.left.begin()), Rate / 4.0, 2 * Synthesizer::BlockFrames);
}

TEST(Sequencer, ALoopNeverEnds)
{
    const std::vector<float> sound = RenderedIn(1000, Rate * 3, true).left;
    const auto loudest = [&](double from, double to) {
        return std::ranges::max(std::span(sound).subspan(from * Rate, (to - from) * Rate));
    };
    // The first note begins at 0.25, so the start is silent. The third round begins at 2 seconds
    // and has its first note from 2.25 to 2.5.
    EXPECT_LT(loudest(0, 0.24), 0.001f);
    EXPECT_GT(loudest(2.26, 2.45), 0.01f);
}

/// Plays songs made of messages at their start.
class Band {
public:
    explicit Band(std::shared_ptr<const SoundFont> font = SoundFont::Parse(SquareBank()))
        : _synthesizer(std::move(font), Rate)
    {
    }

    void Play(std::initializer_list<MidiMessage> messages, double seconds, bool loop = false)
    {
        auto song = std::make_shared<MidiFile>();
        for (const MidiMessage message : messages)
            song->events.push_back({0, message});
        // The length is set apart from the events, all of which are at 0, so a song can end while
        // its note is still held.
        song->seconds = seconds;
        sequencer.Play(song, loop);
    }
    /// The loudest sample of what comes next.
    float Peak(double seconds) { return std::ranges::max(Left(seconds)); }
    float LargestStep(double seconds)
    {
        // The last sample of the call before is where this one starts, so a jump at the seam
        // counts too. It must be read before Left() replaces it.
        float before = last, largest = 0;
        for (const float sample : Left(seconds))
            largest = std::max(largest, std::abs(sample - std::exchange(before, sample)));
        return largest;
    }

private:
    std::vector<float> Left(double seconds)
    {
        // The time must give at least one frame, as back() needs a sample.
        std::vector<float> left(static_cast<std::size_t>(seconds * Rate)), right(left.size());
        sequencer.Render(left, right);
        last = left.back();
        return left;
    }

    Synthesizer _synthesizer;

public:
    // Declared after the synthesizer because members are made in that order and this one is built
    // on it.
    Sequencer sequencer{_synthesizer};
    float last = 0; // sample
};

// Controller 64 is the sustain pedal, here held down; the note is the A of 440 Hz.
constexpr MidiMessage Pedal{0xB0, 64, 127}, Strings{0xC0, 50, 0}, Note{0x90, 69, 100};

TEST(Sequencer, ASongThatIsOverIsSilentSoon)
{
    Band band;
    band.Play({Pedal, Note}, 1); // nothing ends the note
    EXPECT_GT(band.Peak(0.5), 0.01f);
    // Lets the song's end at 1 second go by and leaves time to fade; silence is measured from 5.5
    // seconds on.
    band.Peak(5);
    EXPECT_LT(band.Peak(1), 0.001f);

    int notes = 0;
    // The hook sees each message that is played. A loop of length 0 would otherwise start again
    // without end inside a single call.
    band.sequencer.hook = [&](MidiMessage&) { notes++; };
    band.Play({Note}, 0, true);
    band.Peak(1);
    EXPECT_EQ(notes, 1) << "a loop without length";
}

TEST(Sequencer, EachRoundOfALoopIsAsLoudAsTheFirst)
{
    // Both turn the channel down to nothing, and the song has no message that turns it up again.
    // The next round is only heard if the loop resets the controllers.
    constexpr MidiMessage volumeOff{0xB0, 7, 0}, expressionOff{0xB0, 11, 0};
    for (const MidiMessage end : {volumeOff, expressionOff}) {
        Band band;
        const auto song = std::make_shared<MidiFile>();
        song->events = {{0, Note}, {0.5, end}};
        song->seconds = 1;
        band.sequencer.Play(song, true);
        const float first = band.Peak(0.4);
        // Goes on from 0.4 to 1.05 seconds, past the silent half and into the second round, whose
        // note is then measured.
        band.Peak(0.65);
        EXPECT_NEAR(band.Peak(0.3), first, first / 10) << int{end.a};
    }
}

TEST(Sequencer, AStopAndANewSongAreSilentSoonAndDoNotClick)
{
    for (const char* what : {"song", "stop", "song after a stop"}) {
        SCOPED_TRACE(what);
        Band band(SoundFont::Parse(ReadFile(SoundFont::GeneralBank(), 100'000'000)));
        band.Play({Strings, Note}, 10);
        const float before = band.Peak(1);
        // Moves on four frames at a time until the wave stands at half its peak or higher, where a
        // sudden cut would make the largest step.
        while (band.last < before / 2) // a click is loudest where the wave is high
            band.Peak(0.0001);
        if (std::string_view(what) != "song")
            band.sequencer.Stop();
        if (std::string_view(what) != "stop")
            band.Play({}, 10);
        // The empty song lasts 10 seconds and so is still playing, though it makes no sound; only
        // a stop leaves the sequencer ended.
        EXPECT_EQ(band.sequencer.Ended(), std::string_view(what) == "stop");
        // First the change itself must be smooth, over ten milliseconds, and then what remains of
        // the old note must be nearly gone.
        EXPECT_LT(band.LargestStep(0.01), before / 4);
        EXPECT_LT(band.Peak(0.5), before / 50);
    }
}

TEST(Synthesizer, PlaysWhileOthersOfItsBankComeAndGo)
{
    const auto font = SoundFont::Parse(SquareBank());
    const auto play = [&](int turns) {
        for (int i = 0; i < turns; i++) {
            Band band(font);
            band.Play({Note}, 1);
            EXPECT_GT(band.Peak(0.02), 0.01f);
        }
    };
    // Both threads build and drop synthesizers on the one font. The jthread joins when the test
    // ends, before the font and the lambda it uses are gone.
    std::jthread other([&] { play(200); });
    play(200);
}

TEST(SoundFont, ThatIsNoneIsRefusedWithAReasonAndNoOtherWord)
{
    const LogLines log;
    Data bank = SquareBank();
    bank.resize(bank.size() / 2);
    // Half a bank and no bytes at all are two ways of being no bank.
    for (const Data& none : {bank, Data()}) {
        try {
            SoundFont::Parse(none);
            ADD_FAILURE() << none.size();
        } catch (const Errors::InvalidData& error) {
            // A message that stops after its colon would have announced a reason without giving
            // one.
            EXPECT_FALSE(std::string_view(error.what()).ends_with(": ")) << "no reason";
        }
    }
    EXPECT_EQ(log.Text(), "");
}

/// A song as a source, with one lock for both threads.
class Player final : public AudioSource {
public:
    Player(int rate) : _synthesizer(SoundFont::Parse(SquareBank()), rate), _sequencer(_synthesizer) {}

    void Play(std::shared_ptr<const MidiFile> song, bool loop)
    {
        const std::lock_guard lock(_gate);
        _sequencer.Play(std::move(song), loop);
    }
    void Fill(std::span<float> interleaved, int channels) override
    {
        const std::size_t frames = interleaved.size() / channels;
        {
            // Held only while rendering, so that Play() waits no longer than it must. The two
            // buffers are used by Fill() alone.
            const std::lock_guard lock(_gate);
            _sequencer.Render(std::span(_left).first(frames), std::span(_right).first(frames));
        }
        for (std::size_t i = 0; i < frames; i++)
            WriteFrame(&interleaved[i * channels], channels, _left[i], _right[i]);
    }

private:
    std::mutex _gate;
    Synthesizer _synthesizer;
    Sequencer _sequencer;
    // Room for one buffer of the output; a call of Fill() may not ask for more frames than that.
    std::vector<float> _left = std::vector<float>(AudioOutput::FramesABuffer);
    std::vector<float> _right = _left;
};

TEST(AudioOutput, GivesWhatIsRenderedOffLine)
{
    for (const int channels : {1, 2, 6}) {
        SCOPED_TRACE(channels);
        const auto output = AudioOutput::ByHand(Rate, channels);
        const auto player = std::make_shared<Player>(Rate);
        player->Play(MidiFile::Parse(TwoTracks()), false);
        output->Add(player);
        std::vector<float> heard;
        // 75 steps of a sixtieth give 735 frames each, together 55125 or a second and a quarter.
        for (int frame = 0; frame < 75; frame++)
            std::ranges::copy(output->Advance(1.0 / 60), std::back_inserter(heard));

        const std::size_t frames = heard.size() / channels;
        ASSERT_EQ(frames, static_cast<std::size_t>(Rate) * 5 / 4);
        // Other buffers than the output uses, which is no matter, as a song sounds the same
        // whatever they are.
        const Stereo sound = RenderedIn(Rate, frames);
        std::vector<float> expected(heard.size());
        for (std::size_t i = 0; i < frames; i++)
            WriteFrame(&expected[i * channels], channels, sound.left[i], sound.right[i]);
        EXPECT_TRUE(heard == expected);
    }
}

// A constant level, so that whatever the mixing does to it shows in each sample.
struct Steady final : AudioSource {
    void Fill(std::span<float> samples, int) override { std::ranges::fill(samples, 0.5f); }
};

TEST(AudioOutput, LoudSoundsTogetherAreNotCutOff)
{
    const auto output = AudioOutput::ByHand(Rate, 2);
    float before = 0;
    // Four of these would add up to 2. The sum must grow with each one and still stay below 1.
    for (int sounds = 1; sounds <= 4; sounds++) {
        output->Add(std::make_shared<Steady>());
        const float sum = output->Advance(0.1).back();
        EXPECT_GT(sum, before);
        EXPECT_LT(sum, 1);
        before = sum;
    }
}

TEST(AudioOutput, AChangeOfVolumeDoesNotClick)
{
    const auto output = AudioOutput::ByHand(Rate, 2);
    const auto source = std::make_shared<Steady>();
    source->volume = 0.8f;
    output->Add(source);
    // The volume set before the first samples holds at once: 0.5 * 0.8.
    EXPECT_EQ(output->Advance(0.1).front(), 0.4f);
    source->volume = 0;
    const std::vector<float> fading = output->Advance(0.1);
    // After the change the level starts from where it was and has reached exactly 0 by the end of
    // the tenth of a second.
    EXPECT_NEAR(fading.front(), 0.4f, 0.001f);
    EXPECT_EQ(fading.back(), 0);
}

TEST(AudioOutput, MovesOnWithAndWithoutADeviceWhileSourcesComeAndGo)
{
    for (const char* driver : {"dummy", "no such driver"}) {
        SCOPED_TRACE(driver);
        // Must come before the output is opened, since SDL reads it then.
        setenv("SDL_AUDIODRIVER", driver, 1);
        const auto output = AudioOutput::Open();
        const auto player = std::make_shared<Player>(output->Rate());
        const auto clips = std::make_shared<ClipPlayer>(output->Rate());
        output->Add(player);
        output->Add(clips);
        // 100 frames at 8000 a second last 12.5 milliseconds, and one starts about every 5, so
        // several sound together.
        const auto clip = std::make_shared<const Clip>(Clip{std::vector<float>(100, 0.01f), 1, 8000});
        for (int i = 0; i < 20; i++) {
            player->Play(MidiFile::Parse(TwoTracks()), true);
            clips->Play(clip);
            player->volume = 0.1f;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        output->Remove(*player);
        // Only the test holds the player now: once removed, a source is no longer kept by the
        // output.
        EXPECT_EQ(player.use_count(), 1);
    }
}

TEST(ClipPlayer, BringsClipsToTheOutputsRateAndMixesThem)
{
    const auto output = AudioOutput::ByHand(8, 2);
    const auto clips = std::make_shared<ClipPlayer>(8);
    output->Add(clips);
    const auto mono = std::make_shared<const Clip>(Clip{{0, 0.5f}, 1, 4});
    const auto stereo =
        std::make_shared<const Clip>(Clip{{0.25f, -0.25f, 0.25f, -0.25f, 0.25f, -0.25f, 0.25f, -0.25f}, 2, 8});
    clips->Play(mono);
    clips->Play(stereo);
    clips->volume = 0.5f;
    // The mono clip doubles its rate to 0, 0.25, 0.5, 0.5 and goes to both sides. The stereo one
    // adds 0.25 on the left and -0.25 on the right, and the volume halves the sum: (0.25 + 0.25) /
    // 2 is the second left sample.
    const std::vector<float> expected{0.125f, -0.125f, 0.25f, 0, 0.375f, 0.125f, 0.375f, 0.125f};
    EXPECT_EQ(output->Advance(4.0 / 8), expected);
    EXPECT_EQ(output->Advance(40).back(), 0);

    // An ended clip is still held until the next Play() clears it away.
    EXPECT_GT(mono.use_count(), 1);
    clips->Play(stereo); // takes back what has ended
    EXPECT_EQ(mono.use_count(), 1);
}

TEST(ClipPlayer, AClipThatEndsOrIsStoppedDoesNotClick)
{
    for (const bool isStopped : {false, true}) {
        SCOPED_TRACE(isStopped);
        const auto output = AudioOutput::ByHand(Rate, 1);
        const auto clips = std::make_shared<ClipPlayer>(Rate);
        output->Add(clips);
        const auto hum = std::make_shared<const Clip>(Clip{std::vector<float>(Rate / 10, 0.5f), 1, Rate});
        clips->Play(hum, isStopped);
        // The hum lasts a tenth of a second, so 10 milliseconds are left and it is still at its
        // full level.
        float before = output->Advance(0.09).back();
        EXPECT_EQ(before, 0.5f);
        if (isStopped)
            clips->Stop(*hum);
        // These 30 milliseconds take in the natural end as well as the stop. With steps below
        // 0.01, the way from 0.5 down to 0 takes more than 50 samples.
        for (const float sample : output->Advance(0.03))
            EXPECT_LT(std::abs(sample - std::exchange(before, sample)), 0.01f);
        // The loop has left the last sample here, and the fade must have come all the way down.
        EXPECT_EQ(before, 0);
    }
}

} // namespace
