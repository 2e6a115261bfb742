#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// Remembers which bytes were written.
class ByteCoverage {
public:
    struct Range {
        int Start = 0;
        int Length = 0;

        bool operator==(const Range&) const = default;
    };

    /// Marks bytes as written. A length below 1 marks none.
    void Add(int offset, int length);
    /// In order; ranges that touch are one.
    std::vector<Range> Ranges() const;
    int AuthoredBytes() const;

private:
    std::vector<Range> _added;
};
BOOST_DESCRIBE_STRUCT(ByteCoverage::Range, (), (Start, Length))

/// How much of a save the game wrote itself; the rest was passed through.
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
