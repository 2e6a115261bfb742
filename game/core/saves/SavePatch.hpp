#pragma once

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "game/core/saves/SaveCoverage.hpp"
#include "game/records/saves/SaveBlock.hpp"

namespace Quillmere {

/// A save's body while it is written over.
class SavePatch {
public:
    explicit SavePatch(std::span<const std::byte> body) : _body(body.begin(), body.end()) {}

    // A number that has outgrown its place loses its upper bits: the player must be able to save.
    void U8(int offset, std::int64_t value) { Bytes(offset, ByteWriter().U8(Wrap<std::uint8_t>(value)).Result()); }
    void U16(int offset, std::int64_t value) { Bytes(offset, ByteWriter().U16(Wrap<std::uint16_t>(value)).Result()); }
    void U32(int offset, std::int64_t value) { Bytes(offset, ByteWriter().U32(Wrap<std::uint32_t>(value)).Result()); }
    void Bytes(int offset, std::span<const std::byte> bytes)
    {
        const auto to = SaveBlock::In(std::span(_body), offset, bytes.size());
        if (to.size() != bytes.size())
            throw Errors::ArgumentOutOfRange("offset");
        std::ranges::copy(bytes, to.begin());
        _coverage.Add(offset, static_cast<int>(bytes.size()));
    }

    /// Lets the owner of a table write it.
    template <class Table>
    void Block(const Table& table, int offset, int size)
    {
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
