#pragma once

#include "engine/base/Errors.hpp"
#include "game/resources/UnpackedData.hpp"

namespace Quillmere {

/// Counts what a file unfolds into. Its tables may name one place many times, so a small file could fill the memory.
class UnfoldedSize {
public:
    /// Throws InvalidData when it becomes too much.
    void Add(std::size_t bytes)
    {
        _bytes += bytes;
        if (_bytes > UnpackedData::Most)
            throw Errors::InvalidData(fmt::format("The tables name more than {} bytes.", UnpackedData::Most));
    }

private:
    std::size_t _bytes = 0;
};

} // namespace Quillmere
