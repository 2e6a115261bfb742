/*
 * Turns a chapter and a mode into the run of parts to play. A null chapter counts as one without
 * parts.
 */
#include "game/records/ChapterScenes.hpp"

#include "game/records/ChapterData.hpp"

namespace Quillmere {

std::size_t ChapterScenes::PartCount(const Chapter* chapter, ChapterScenesMode mode)
{
    const std::size_t count = chapter ? chapter->Parts.size() : 0;
    return mode == ChapterScenesMode::StartOnly ? std::min<std::size_t>(count, 1) : count;
}

auto ChapterScenes::PartRange(const Chapter* chapter, ChapterScenesMode mode) -> Range
{
    const std::size_t count = PartCount(chapter, mode);
    // The ending is part 1, so a chapter with one part gives {1, 0}: nothing to play.
    if (mode == ChapterScenesMode::EndOnly)
        return {.First = 1, .Count = count >= 2 ? 1u : 0u};
    return {.First = 0, .Count = count};
}

} // namespace Quillmere
