#pragma once

#include <boost/describe/enum.hpp>
#include <cstddef>

namespace Quillmere {

struct Chapter;

enum class ChapterScenesMode { StartOnly, Full, EndOnly };
BOOST_DESCRIBE_ENUM(ChapterScenesMode, StartOnly, Full, EndOnly)

/// Which scenes of a chapter are played: its intro, then its parts, of which the first opens it and the second ends it.
namespace ChapterScenes {

struct Range {
    std::size_t First = 0;
    std::size_t Count = 0;

    bool operator==(const Range&) const = default;
};

/// How many parts there are; of a beginning only the first counts.
std::size_t PartCount(const Chapter* chapter, ChapterScenesMode mode);
Range PartRange(const Chapter* chapter, ChapterScenesMode mode);
constexpr bool PlaysIntro(ChapterScenesMode mode)
{
    return mode != ChapterScenesMode::EndOnly;
}
/// Only what is over can be seen again.
constexpr bool IsReplayable(int chapterNumber, int currentChapter)
{
    return chapterNumber < currentChapter;
}

} // namespace ChapterScenes

} // namespace Quillmere
