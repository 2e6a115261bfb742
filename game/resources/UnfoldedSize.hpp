#pragma once

#include "engine/base/Errors.hpp"
#include "game/resources/UnpackedData.hpp"

namespace Quillmere {

/// Limits the memory for a file's contents, because a small damaged file could ask for far too much.
class UnfoldedSize {
public:
    /// Throws InvalidData when the total exceeds UnpackedData::Most.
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
