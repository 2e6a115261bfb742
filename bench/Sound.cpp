#include "engine/audio/AudioOutput.hpp"
#include "game/audio/MidiSynthPlayer.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/SampleGame.hpp"

#include "game/records/sounds/AudioResource.hpp"

#include <benchmark/benchmark.h>
#include <thread>

using namespace Quillmere;

namespace {

/// How long the frame is held up by the beginning of the title's song, while the audio thread renders seven players.
void SongBegun(benchmark::State& state)
{
    const auto provider = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    const auto song = provider->GetResource<AudioResource>("1015");
    const Data& notes = *song->Variants.begin()->second.MidiData;
    std::vector<std::shared_ptr<MidiSynthPlayer>> players;
    for (int i = 0; i < 7; i++) {
        players.push_back(std::make_shared<MidiSynthPlayer>(44100));
        players.back()->Load(notes);
        players.back()->Play(true);
    }
    std::jthread audio([&players](const std::stop_token& end) {
        std::vector<float> buffer(AudioOutput::FramesABuffer * 2);
        while (!end.stop_requested()) {
            for (const auto& player : players)
                player->Fill(buffer, 2);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    });
    double slowest = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        players.front()->Load(notes);
        players.front()->Play(true);
        slowest = std::max(slowest,
                           std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        std::this_thread::sleep_for(std::chrono::microseconds(700));
    }
    state.counters["slowest ms"] = slowest;
}

} // namespace

BENCHMARK(SongBegun)->Unit(benchmark::kMillisecond)->Iterations(500)->UseRealTime();
