#pragma once

#include <boost/describe/enum.hpp>
#include <cstddef>

namespace Quillmere {

struct Chapter;

enum class ChapterScenesMode { StartOnly, Full, EndOnly };
BOOST_DESCRIBE_ENUM(ChapterScenesMode, StartOnly, Full, EndOnly)

/// The scenes of a chapter: the intro, then the parts. The first part opens the chapter, the second ends it.
namespace ChapterScenes {

struct Range {
    std::size_t First = 0;
    std::size_t Count = 0;

    bool operator==(const Range&) const = default;
};

/// The number of the chapter's parts; at most 1 for StartOnly.
std::size_t PartCount(const Chapter* chapter, ChapterScenesMode mode);
Range PartRange(const Chapter* chapter, ChapterScenesMode mode);
constexpr bool PlaysIntro(ChapterScenesMode mode)
{
    return mode != ChapterScenesMode::EndOnly;
}
/// Only chapters that are over can be played again.
constexpr bool IsReplayable(int chapterNumber, int currentChapter)
{
    return chapterNumber < currentChapter;
}

} // namespace ChapterScenes

} // namespace Quillmere
