/*
 * Registers the commands that copy, save, clip and fill parts of a scene's layers. The handlers
 * meet only in CutsceneState: what one of them stores there, such as SavedRect, the two colours or
 * Clip, serves commands that run later. SetTargetBuffer therefore has to come before
 * CopyToTargetBuffer and DisposeTargetBuffer, while DrawAreaFromBuffer brings its own buffer
 * number.
 */
#include "game/assets/Canonical.hpp"
#include "game/assets/drawing/Drawing.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"

namespace Quillmere {

static bool CoversTheScreen(const Area& area)
{
    // The sums are 64 bits wide, so a large X plus a large Width can't overflow. An area that
    // begins at X = -5 has to be at least Canonical::Width + 5 wide.
    return area.X <= 0 && area.Y <= 0 && std::int64_t{area.X} + area.Width >= Canonical::Width &&
           std::int64_t{area.Y} + area.Height >= Canonical::Height;
}

void AddAreas(AnimationCommandMap& map)
{
    using namespace FrameCommands;

    map.On<CopyAreaBetweenBuffers>(
        [](const auto& c, CutsceneState& state) { state.Layers.CopyArea(c.SourceBuffer, c.DestinationBuffer, c); });
    map.On<StoreArea>([](const auto& c, CutsceneState& state) {
        state.Layers.CopyArea(SceneLayers::Drawn, SceneLayers::Background, c);
    });
    map.On<StoreScreen>(
        [](const auto&, CutsceneState& state) { state.Layers.Copy(SceneLayers::Drawn, SceneLayers::Background); });

    map.On<SetTargetBuffer>([](const auto& c, CutsceneState& state) { state.SavedRect = c.BufferNumber; });
    map.On<CopyToTargetBuffer>([](const auto& c, CutsceneState& state) { state.Layers.SaveRect(state.SavedRect, c); });
    map.On<DisposeTargetBuffer>([](const auto&, CutsceneState& state) { state.Layers.FreeRect(state.SavedRect); });
    map.On<DrawAreaFromBuffer>([](const auto& c, CutsceneState& state) { state.Layers.RestoreRect(c.BufferNumber); });

    map.On<SetColors>([](const auto& c, CutsceneState& state) {
        state.ForegroundColor = c.ForegroundColor;
        state.BackgroundColor = c.BackgroundColor;
    });
    map.On<SetClipArea>(
        [](const auto& c, CutsceneState& state) { state.Clip = ClipArea(c.X, c.Y, c.Width, c.Height); });
    map.On<DrawBorder>(
        [](const auto& c, CutsceneState& state) { Drawing::DrawBorder(c, state.ForegroundColor, state); });
    map.On<FillArea>([](const auto& c, CutsceneState& state) {
        Drawing::FillArea(c, state.BackgroundColor, state, true);
        // A smaller fill later on leaves the flag set; CutsceneState::ShowPage clears it.
        state.IsBlanked |= CoversTheScreen(c);
    });
}

} // namespace Quillmere
