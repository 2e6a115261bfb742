#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// Pages that nobody speaks don't just appear: they open, from their middle or out of a thing in the world.
namespace Quillmere::DialogOpenWipe {

inline constexpr double Seconds = 0.18;

inline bool ShouldPlay(const DialogEntry& entry)
{
    return entry.ActorNumber == 0 && !entry.Has(DialogEntryFlags::SkipOpenWipe);
}
/// Whether the parchment opens with the page.
inline bool WipesWholeScreen(const DialogEntry& entry)
{
    return entry.DialogType == DialogType::PlainFullScreen;
}
inline bool OpensWhole(const DialogEntry& entry)
{
    return ShouldPlay(entry) && WipesWholeScreen(entry);
}

struct Opening {
    Rect Seen;
    Vec2 ToTarget; // from the corner of what is seen

    bool operator==(const Opening&) const = default;
};
/// What is open of the target after a part of the time, from 0 to 1.
Opening Step(const Rect& target, float part, std::optional<Vec2> origin);

/// Shows step after step, until all is open or the page is no longer wanted.
Task<> PlayAsync(Rect target, std::optional<Vec2> origin, std::function<void(const Rect&)> show,
                 std::function<bool()> isWanted);

} // namespace Quillmere::DialogOpenWipe
