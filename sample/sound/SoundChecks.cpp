#include "engine/base/Files.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

// The names of sounds are searched for from the end of the archive, in steps of 4096 bytes, by the mark before them
CHECKS(SoundNames)
{
    constexpr std::uint64_t largest = 64 << 20;
    constexpr std::string_view mark = "TAG:";
    const Data data = ReadFile(folder.path / "ZAZ.IR", largest);
    const std::string_view text(reinterpret_cast<const char*>(data.data()), data.size());
    if (data.size() <= 4096)
        found.faults.push_back("ZAZ.IR: it needs more than 4096 bytes, or no sound has a name");
    if (const std::size_t first = text.find(mark); first == text.npos || text.find(mark, first + 1) != text.npos)
        found.faults.push_back("ZAZ.IR: the mark before the names must stand there once");
}

} // namespace Quillmere::Sample
