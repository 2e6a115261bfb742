/*
 * Uncovers the newly drawn picture through a box that opens or closes. The area is cut to the
 * screen, then Wipe puts the previous picture into Background and, frame by frame, lets Reveal
 * copy parts of Drawn over it. When the loop ends, early or not, the whole of Drawn is copied.
 */
#include "engine/base/Numbers.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/Canonical.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/commands/ScreenTransitionBox.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"

namespace Quillmere {

namespace {
using namespace FrameCommands;
using namespace ScreenTransitionBox;

enum class Way { In, Out };

Area OnTheScreen(const Area& area)
{
    const auto cut = [](int from, int size, int all) {
        // A start of -10 with a size of 50 gives 0 to 40; an area wholly off the screen comes out
        // empty.
        const int start = std::clamp(from, 0, all);
        return std::pair(start, static_cast<int>(std::clamp<std::int64_t>(std::int64_t{from} + size, start, all)));
    };
    const auto [left, right] = cut(area.X, area.Width, Canonical::Width);
    const auto [top, bottom] = cut(area.Y, area.Height, Canonical::Height);
    return {left, top, right - left, bottom - top};
}

/// Each step covers those before it, so only the latest is shown.
void Reveal(const Area& area, Way way, int step, SceneLayers& layers)
{
    const auto show = [&](const Area& part) { layers.CopyArea(SceneLayers::Drawn, SceneLayers::Background, part); };
    // Closing in uses the boxes in reverse: with 160 steps, step 1 leaves out box 160 and step 160
    // leaves out box 1. Wipe's last copy fills that in.
    if (way == Way::Out)
        show(BoxAt(area, step));
    else
        std::ranges::for_each(Around(area, BoxAt(area, StepCount(area) + 1 - step)), show);
}

// Takes the area by value, as the handler's temporary is gone once the task is suspended.
Task<> Wipe(Area area, Way way, CutsceneState& state)
{
    const int steps = StepCount(area);
    if (steps < 1)
        co_return;
    const double seconds = DurationSeconds(area);
    const FrameLoop& loop = FrameLoop::Current();
    const double start = loop.Now().realSeconds;
    state.Layers.Copy(SceneLayers::Previous, SceneLayers::Background); // which may have the new picture already
    for (int done = 0; done < steps && !state.IsHurried && !(done > 0 && state.Requests.EndScene);) {
        const double share = seconds > 0 ? (loop.Now().realSeconds - start) / seconds : 1;
        // Catches up with the clock but moves on by at least one step a frame: with 100 steps, a
        // share of 0.253 gives step 26.
        done = std::clamp(Ceiling(share * steps), done + 1, steps);
        Reveal(area, way, done, state.Layers);
        state.ShowPens(SceneLayers::Background);
        co_await NextUpdate(loop.Quitting());
    }
    state.Layers.Copy(SceneLayers::Drawn, SceneLayers::Background);
}
} // namespace

void AddWipes(AnimationCommandMap& map)
{
    map.On<ScreenTransitionBoxIn>(
        [](const Area& area, CutsceneState& state) { return Wipe(OnTheScreen(area), Way::In, state); });
    map.On<ScreenTransitionBoxOut>(
        [](const Area& area, CutsceneState& state) { return Wipe(OnTheScreen(area), Way::Out, state); });
    map.On<ScreenTransitionInstant, ScreenTransitionInstant5>(
        [](const auto&, CutsceneState&) {}); // the picture shows with its frame
}

} // namespace Quillmere
