#include "engine/audio/AudioOutput.hpp"
#include "game/audio/EffectPlayers.hpp"
#include "game/records/sounds/AudioResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/SampleGame.hpp"

#include <benchmark/benchmark.h>
#include <thread>

extern "C" void* __libc_malloc(std::size_t); // NOLINT(*-reserved-identifier)

namespace {
thread_local bool countsAllocations = false;
std::atomic<int> allocations = 0;
} // namespace

/// Replaces the library's own, to notice each allocation on the audio thread.
extern "C" void* malloc(std::size_t size)
{
    if (countsAllocations)
        allocations++;
    return __libc_malloc(size);
}

using namespace Quillmere;

namespace {

using Clock = std::chrono::steady_clock;

/// Seven players on an audio thread busier than a real one, as in a fight with a song and six effects.
class Players {
public:
    Players()
    {
        for (int i = 0; i < 7; i++)
            all.push_back(std::make_shared<MidiSynthPlayer>(44100, 64));
    }

    /// Measures how long the slowest frame is held up.
    void Measure(benchmark::State& state, const std::function<void()>& begin)
    {
        begin(); // the first time isn't measured
        std::jthread audio([this](const std::stop_token& end) {
            std::vector<float> buffer(AudioOutput::FramesABuffer * 2);
            for (const auto& player : all) // the first call on a thread allocates the library's own data
                player->Fill(buffer, 2);
            countsAllocations = true;
            while (!end.stop_requested()) {
                for (const auto& player : all)
                    player->Fill(buffer, 2);
                samples->Fill(buffer, 2);
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            }
        });
        allocations = 0;
        double slowest = 0;
        for (auto _ : state) {
            const auto start = Clock::now();
            begin();
            slowest = std::max(slowest, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
            std::this_thread::sleep_for(std::chrono::microseconds(700));
        }
        state.counters["slowest ms"] = slowest;
        state.counters["allocations of the audio thread"] = allocations.load();
    }

    std::vector<std::shared_ptr<MidiSynthPlayer>> all;
    std::shared_ptr<ClipPlayer> samples = std::make_shared<ClipPlayer>(44100);
};

std::shared_ptr<AudioResource> Sound(const std::string& id)
{
    static const auto provider = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    return provider->GetResource<AudioResource>(id);
}

/// The title's song. Must stay below 2 ms.
void SongBegun(benchmark::State& state)
{
    const auto song = Sound("1015");
    Players players;
    for (const auto& player : players.all) {
        player->Load(*song->Variants.begin()->second.MidiData);
        player->Play(true);
    }
    players.Measure(state, [&] {
        players.all.front()->Load(*song->Variants.begin()->second.MidiData);
        players.all.front()->Play(true);
    });
}

/// An effect of notes or of a sample. Must stay below 2 ms.
void EffectBegun(benchmark::State& state, const char* id)
{
    const auto sound = Sound(id);
    Players players;
    EffectPlayers effects(players.all, players.samples, SoundDriver::SoundBlaster, Logger());
    players.Measure(state, [&] { effects.Play(*sound); });
}

} // namespace

BENCHMARK(SongBegun)->Unit(benchmark::kMillisecond)->Iterations(500)->UseRealTime();
BENCHMARK_CAPTURE(EffectBegun, notes, "83")->Unit(benchmark::kMillisecond)->Iterations(500)->UseRealTime();
BENCHMARK_CAPTURE(EffectBegun, sample, "1")->Unit(benchmark::kMillisecond)->Iterations(500)->UseRealTime();
