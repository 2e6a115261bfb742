/*
 * Makes three tiny files in memory, each with the given text inside, and can write them to a
 * folder.
 */
#include "tests/support/SmallCopy.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Files.hpp"
#include "tests/support/Bytes.hpp"

namespace Quillmere {

std::map<std::string, Data> SmallCopy(std::string_view copy)
{
    const std::string sounds = fmt::format("sounds {}", copy), start = fmt::format("start {}", copy);
    ByteWriter archive;
    // The archive has one entry: a name field of 13 bytes, the size and the text. For the text "b"
    // that makes 13 + 4 + 1 = 18 bytes.
    archive.Text("A.TXT", 13).U32(std::ssize(copy)).Bytes(std::as_bytes(std::span(copy)));
    return {{"VELMARK.001", archive.Take()}, {"ZAZ.IR", Bytes(sounds)}, {"STARTUP.GAM", Bytes(start)}};
}

void WriteSmallCopy(const Path& folder, std::string_view copy)
{
    std::filesystem::create_directories(folder);
    for (const auto& [name, data] : SmallCopy(copy))
        WriteFile(folder / name, data);
}

} // namespace Quillmere
