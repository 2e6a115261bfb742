/*
 * Measures the music synthesizer: how long one takes to make, how long another thread is kept
 * waiting by rendering, and how long buffers take for several songs at once. The sound font is
 * parsed once and shared by all of them, and the same made-up song is played throughout.
 */
#include "engine/audio/Sequencer.hpp"
#include "engine/base/Files.hpp"

#include <benchmark/benchmark.h>
#include <mutex>
#include <thread>

using namespace Quillmere;

namespace {

std::shared_ptr<const SoundFont> Bank()
{
    // Parsed at the first call only. Callers fetch it before their loops, so the parsing isn't
    // timed.
    static const auto bank = SoundFont::Parse(ReadFile(SoundFont::GeneralBank(), 100'000'000));
    return bank;
}

/// Ten notes at a time, a chord each second.
std::shared_ptr<const MidiFile> TenVoices()
{
    auto song = std::make_shared<MidiFile>();
    song->seconds = 60;
    for (int second = 0; second < 60; second++) {
        for (std::uint8_t voice = 0; voice < 10; voice++) {
            // The keys run from 40 to 76. Voices 8 and 9 share channels 0 and 1 with the first
            // two, but on other keys.
            const auto key = static_cast<std::uint8_t>(40 + 4 * voice);
            // A note-on with velocity 0 ends the note in MIDI. Each chord is released 10 ms before
            // the next one; the first has nothing to release.
            if (second > 0)
                song->events.push_back({second - 0.01, {static_cast<std::uint8_t>(0x90 | voice % 8), key, 0}});
            song->events.push_back({second * 1.0, {static_cast<std::uint8_t>(0x90 | voice % 8), key, 100}});
        }
    }
    // The events were added voice by voice, so a release at 0.99 can follow a note at 1.0 until
    // they are sorted.
    std::ranges::stable_sort(song->events, {}, &MidiFile::Event::seconds);
    return song;
}

void SynthesizerMade(benchmark::State& state)
{
    const auto bank = Bank();
    for (auto _ : state)
        Synthesizer(bank, 44100);
}
BENCHMARK(SynthesizerMade)->Unit(benchmark::kMillisecond);

/// How long the main thread waits for the player's lock while a song is rendered at a device's pace.
void WaitForThePlayersLock(benchmark::State& state)
{
    Synthesizer synthesizer(Bank(), 44100);
    Sequencer sequencer(synthesizer);
    sequencer.Play(TenVoices(), true);
    std::mutex gate;
    // Declared last, so it is stopped and joined before the lock, sequencer and synthesizer that
    // it uses are destroyed.
    const std::jthread audio([&](const std::stop_token& end) {
        std::vector<float> left(1024), right(1024);
        while (!end.stop_requested()) {
            {
                const std::lock_guard lock(gate);
                sequencer.Render(left, right);
            }
            // 1,024 samples at 44,100 a second last about 23 ms. The sleep is outside the lock, or
            // the main thread would hardly ever get it.
            std::this_thread::sleep_for(std::chrono::milliseconds(23));
        }
    });
    for (auto _ : state)
        const std::lock_guard lock(gate);
}
// Waiting for a lock uses no processor time, so only real time shows it.
BENCHMARK(WaitForThePlayersLock)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// Renders a buffer of 23 ms for so many songs at once.
void SongsRendered(benchmark::State& state)
{
    struct Player {
        // Must stay before the sequencer, which is constructed from it.
        Synthesizer synthesizer{Bank(), 44100};
        Sequencer sequencer{synthesizer};
    };
    std::vector<std::unique_ptr<Player>> players;
    for (int i = 0; i < state.range(0); i++)
        players.emplace_back(std::make_unique<Player>())->sequencer.Play(TenVoices(), true);

    std::vector<float> left(1024);
    std::vector<float> right(1024);
    double slowest = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        for (const auto& player : players)
            player->sequencer.Render(left, right);
        slowest = std::max(slowest,
                           std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    state.counters["slowest ms"] = slowest;
}
BENCHMARK(SongsRendered)->Arg(1)->Arg(3)->Unit(benchmark::kMillisecond);

} // namespace
