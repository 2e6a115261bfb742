/*
 * Reads a run of bytes whole; too large a count throws and leaves the stream's position alone.
 */
#include "engine/base/BinaryReader.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

Data BinaryReader::Bytes(std::uint64_t count)
{
    if (count > static_cast<std::uint64_t>(Left()))
        throw Errors::EndOfStream();
    Data bytes(count);
    _stream.ReadExactly(bytes);
    return bytes;
}

} // namespace Quillmere
