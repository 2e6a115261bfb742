/*
 * Writes each file as a 13-byte name field, a 32-bit size and its bytes, in the map's order by
 * name.
 */
#include "sample/writer/Archive.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere::Sample {

Data EncodeArchive(const ArchivedFiles& files)
{
    constexpr std::size_t nameLength = 13;
    ByteWriter out;
    for (const auto& [name, data] : files) {
        // Twelve letters at most, so at least one of the 13 bytes stays free.
        if (name.size() >= nameLength || name != Upper(name))
            throw Errors::Argument("files", fmt::format("\"{}\" is no old file name in capitals", name));
        out.Text(name, nameLength).U32(static_cast<std::int64_t>(data.size())).Bytes(data);
    }
    return out.Take();
}

} // namespace Quillmere::Sample
