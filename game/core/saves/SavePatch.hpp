/*
 * Holds the bytes of a save's body together with a note of which ranges were written. The number
 * writers all go through `Bytes`, which checks the bounds and adds to the coverage. Code that
 * writes into the view from `Part` must call `Cover` itself, or its changes won't be counted.
 */
#pragma once

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "game/core/saves/SaveCoverage.hpp"
#include "game/records/saves/SaveBlock.hpp"

namespace Quillmere {

/// A copy of a save's body, which SaveGameWriter overwrites piece by piece.
class SavePatch {
public:
    explicit SavePatch(std::span<const std::byte> body) : _body(body.begin(), body.end()) {}

    // Numbers too large for their field lose their upper bits, because the player must always be able to save.
    void U8(int offset, std::int64_t value) { Bytes(offset, ByteWriter().U8(Wrap<std::uint8_t>(value)).Result()); }
    // 70000 is stored as 4464, which is 70000 - 65536, and -1 as 65535.
    void U16(int offset, std::int64_t value) { Bytes(offset, ByteWriter().U16(Wrap<std::uint16_t>(value)).Result()); }
    void U32(int offset, std::int64_t value) { Bytes(offset, ByteWriter().U32(Wrap<std::uint32_t>(value)).Result()); }
    void Bytes(int offset, std::span<const std::byte> bytes)
    {
        // A range that doesn't fit shows as a span of another size. The check precedes the copy,
        // so a refused write changes neither body nor coverage.
        const auto to = SaveBlock::In(std::span(_body), offset, bytes.size());
        if (to.size() != bytes.size())
            throw Errors::ArgumentOutOfRange("offset");
        std::ranges::copy(bytes, to.begin());
        _coverage.Add(offset, static_cast<int>(bytes.size()));
    }

    template <class Table>
    void Block(const Table& table, int offset, int size)
    {
        // The table writes into the body by itself, and its answer decides whether the range
        // counts as written.
        if (table.Save(_body, offset))
            _coverage.Add(offset, size);
    }

    std::span<std::byte> Part(int offset, int size) { return SaveBlock::In(std::span(_body), offset, size); }
    void Cover(int offset, int size) { _coverage.Add(offset, size); }

    const Data& Body() const { return _body; }
    SaveCoverage Coverage() const
    {
        return {static_cast<int>(_body.size()), _coverage.AuthoredBytes(), _coverage.Ranges()};
    }

private:
    Data _body;
    ByteCoverage _coverage;
};

} // namespace Quillmere
