#pragma once

#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/UnfoldedSize.hpp"

namespace Quillmere {

/// The texts of a table, found by their offsets. They may overlap, and the last one may end with the data.
class TextPool {
public:
    explicit TextPool(Data texts) : _texts(std::move(texts)) {}
    /// Takes the rest of the file.
    explicit TextPool(BinaryReader& reader) : _texts(reader.Bytes(static_cast<std::uint64_t>(reader.Left()))) {}

    std::size_t Size() const { return _texts.size(); }

    /// Empty for an offset outside, as that of something that the makers gave up.
    std::string At(std::int64_t offset)
    {
        if (offset < 0)
            return {};
        std::string text = GetZeroTerminatedString(_texts, static_cast<std::size_t>(offset));
        _size.Add(text.size());
        return text;
    }

private:
    Data _texts;
    UnfoldedSize _size;
};

} // namespace Quillmere
