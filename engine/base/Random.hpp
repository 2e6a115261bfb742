#pragma once

#include <cstdint>
#include <functional>

namespace Quillmere {

/// Rolls from 0 to below - 1, and 0 when below < 1.
using Dice = std::function<int(int below)>;

/// The same seed gives the same numbers on every machine.
class Random {
public:
    explicit Random(std::uint64_t seed) : _state(seed) {}

    int Next(int below);
    /// Returns a number from 0 up to, but not including, 1.
    double NextReal();
    /// Dice that draw from this generator, which must outlive them.
    Dice AsDice() &;

private:
    std::uint64_t Bits();

    std::uint64_t _state;
};

/// The process's own generator. Seeded by the system; tests seed it by assignment.
Random& EngineRandom();

} // namespace Quillmere
