#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// Remembers which bytes of a save were written.
class ByteCoverage {
public:
    struct Range {
        int Start = 0;
        int Length = 0;

        bool operator==(const Range&) const = default;
    };

    void Add(int offset, int length);
    /// Sorted; ranges that touch are merged.
    std::vector<Range> Ranges() const;
    int AuthoredBytes() const;

private:
    std::vector<Range> _added;
};
BOOST_DESCRIBE_STRUCT(ByteCoverage::Range, (), (Start, Length))

/// How much of a save the game wrote itself. The rest was copied from the loaded save.
struct SaveCoverage {
    int TotalBodyBytes = 0;
    int AuthoredBytes = 0;
    std::vector<ByteCoverage::Range> AuthoredRanges;

    int PassthroughBytes() const { return TotalBodyBytes - AuthoredBytes; }
    double PercentAuthored() const { return TotalBodyBytes == 0 ? 0 : 100.0 * AuthoredBytes / TotalBodyBytes; }

    bool operator==(const SaveCoverage&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveCoverage, (),
                      (TotalBodyBytes, AuthoredBytes, AuthoredRanges, PassthroughBytes, PercentAuthored))

} // namespace Quillmere
