#pragma once

#include "engine/base/Random.hpp"
#include "engine/base/Stream.hpp"

namespace Quillmere::Fuzz {

/// Makes broken data out of good: bits, numbers and whole blocks changed as damaged or hostile files have them.
class Mutator {
public:
    static constexpr std::size_t MostBytes = 1 << 19; // a save has 334,505

    Mutator(std::vector<Data> seeds, Random random);

    /// The next input. The same seeds and random numbers give the same inputs in the same order.
    Data Next();

private:
    using Change = void (Mutator::*)(Data&);

    struct Block {
        std::size_t from, length;
    };

    void FlipBit(Data&);
    void SetNumber(Data&);
    void SetWrittenNumber(Data&);
    void Cut(Data&);
    void Remove(Data&);
    void Repeat(Data&);
    void CopyOver(Data&);
    void Splice(Data&);
    void Insert(Data&);

    std::size_t Below(std::size_t end) { return static_cast<std::size_t>(_random.Next(static_cast<int>(end))); }
    Block AnyBlock(const Data&);

    std::vector<Data> _seeds;
    Random _random;
};

} // namespace Quillmere::Fuzz
