/*
 * Collects the written byte ranges as they come and works out their union only when asked, so
 * overlapping writes count once.
 */
#include "game/core/saves/SaveCoverage.hpp"

namespace Quillmere {

void ByteCoverage::Add(int offset, int length)
{
    if (length > 0)
        _added.push_back({offset, length});
}

auto ByteCoverage::Ranges() const -> std::vector<Range>
{
    std::vector<Range> sorted = _added;
    std::ranges::sort(sorted, {}, &Range::Start);
    std::vector<Range> merged;
    for (const Range& range : sorted) {
        if (merged.empty() || range.Start > merged.back().Start + merged.back().Length) {
            merged.push_back(range);
            continue;
        }
        Range& last = merged.back();
        // The earlier end stays when it lies further: {0, 10} with {4, 2} stays 10 long, with {10,
        // 5} it grows to 15.
        last.Length = std::max(last.Length, range.Start + range.Length - last.Start);
    }
    return merged;
}

int ByteCoverage::AuthoredBytes() const
{
    int bytes = 0;
    for (const Range& range : Ranges())
        bytes += range.Length;
    return bytes;
}

} // namespace Quillmere
