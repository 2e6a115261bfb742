/*
 * Draws whole numbers, reals and dice from one 64-bit state that each draw moves on.
 */
#include "engine/base/Random.hpp"

#include "engine/base/ProcessWide.hpp"

#include <random>

namespace Quillmere {

namespace {
struct SeededBySystem : Random {
    SeededBySystem() : Random(std::random_device()()) {}
};
} // namespace

static constinit ProcessWide<SeededBySystem> _engineRandom;

Random& EngineRandom()
{
    return *_engineRandom;
}

std::uint64_t Random::Bits()
{
    // SplitMix64: one addition a step, and good enough for dice.
    std::uint64_t z = _state += 0x9E3779B97F4A7C15u;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
    return z ^ (z >> 31);
}

int Random::Next(int below)
{
    if (below < 1)
        return 0;
    // Scales the high 32 bits to the range: with below = 6, the middle value 0x80000000 gives 3.
    return static_cast<int>((Bits() >> 32) * static_cast<std::uint64_t>(below) >> 32);
}

double Random::NextReal()
{
    // A double holds 53 bits exactly, so nothing is rounded up to 1.
    return static_cast<double>(Bits() >> 11) * 0x1p-53;
}

Dice Random::AsDice() &
{
    return [this](int below) { return Next(below); };
}

} // namespace Quillmere
