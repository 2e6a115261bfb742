#include "engine/input/Controls.hpp"
#include "engine/input/InputAction.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// As many actions as the game has, whose paths are looked up in each frame.
static void UpdateActions(benchmark::State& state)
{
    Devices devices;
    std::vector<std::unique_ptr<InputAction>> actions;
    for (std::size_t i = 0; i < 71; i++) {
        const Control key{Device::Keyboard, Controls::Keyboard[i].index};
        actions.push_back(std::make_unique<InputAction>(devices));
        actions.back()->Bind(Devices::PathOf(key));
    }
    for (auto _ : state) {
        devices.BeginFrame();
        for (const auto& action : actions)
            action->Update();
    }
}
BENCHMARK(UpdateActions)->Unit(benchmark::kMicrosecond);
