#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// The animation with which pages without a speaker open: from their middle, or from a thing in the world.
namespace Quillmere::DialogOpenWipe {

inline constexpr double Seconds = 0.18;

inline bool ShouldPlay(const DialogEntry& entry)
{
    return entry.ActorNumber == 0 && !entry.Has(DialogEntryFlags::SkipOpenWipe);
}
/// Whether the whole screen opens, and not only the panel.
inline bool WipesWholeScreen(const DialogEntry& entry)
{
    return entry.DialogType == DialogType::PlainFullScreen;
}
inline bool OpensWhole(const DialogEntry& entry)
{
    return ShouldPlay(entry) && WipesWholeScreen(entry);
}

/// What is open after `part` of the time, a share from 0 to 1. Without `origin`, the target opens from its middle.
Rect Step(const Rect& target, float part, std::optional<Vec2> origin);

/// Calls `show` with each step until the target is open, or until `isWanted` returns false.
Task<> PlayAsync(Rect target, std::optional<Vec2> origin, std::function<void(const Rect&)> show,
                 std::function<bool()> isWanted);

} // namespace Quillmere::DialogOpenWipe
