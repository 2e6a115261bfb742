/*
 * Fades the palette in and out, and sets ranges of pens cycling. Both fades read the current
 * palette, check the command's pens with FadedPens, and let Glide call back once a frame with a
 * growing share, from which a mixed palette is shown in place of the real one. Afterwards they set
 * the real palette again. The cycles depend on earlier commands: SetRange1 to SetRange3 fill
 * state.Ranges, and StartPaletteCycle picks from them.
 */
#include "engine/base/Errors.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/log/Logger.hpp"
#include "game/records/cutscenes/CutsceneTiming.hpp"
#include "game/records/cutscenes/FadeRamp.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

namespace {
using namespace FrameCommands;
using Colors = std::vector<Rgba>;

struct FadedPens {
    std::size_t Start = 0, Count = 0;
    Rgba Color; // the colour that the pens fade from or to

    /// None when the command names pens that don't exist.
    template <class Command>
    static std::optional<FadedPens> Of(const Command& command, const Colors& palette, CutsceneState& state)
    {
        static const Logger logger("PaletteFade");
        constexpr int all = ScenePalettes::PenCount;
        if (command.Start < 0 || command.Start >= all || command.Length < 0) {
            if (state.LocateFault())
                logger.LogError("Invalid fade start index: {StartIndex}", command.Start);
            return {};
        }
        if (command.Color >= all) {
            if (state.LocateFault())
                logger.LogError("Target color index {Color} out of range for current palette (size {Size})",
                                command.Color, all);
            return {};
        }
        // A negative pen ends in an exception, whereas one past the end is logged above and only
        // skips the fade.
        if (command.Color < 0)
            throw Errors::ArgumentOutOfRange("color", fmt::format("There is no pen {}.", command.Color));
        // With Start six below the end and a Length of 10, count becomes 6, so the fade doesn't
        // run past the last pen.
        const int count = std::min(command.Length, all - command.Start);
        if (count < command.Length)
            logger.LogWarning("Fade length exceeds palette size, clamping to {Length}", count);
        return FadedPens{static_cast<std::size_t>(command.Start), static_cast<std::size_t>(count),
                         palette[command.Color]};
    }

    /// Whether a book's paper fades. If so, the open book around the picture has to fade, too.
    bool ReachThePage() const { return Start < 2 && Start + Count > 15; }

    /// Mixes the pens with Color. A share of 1 leaves them as they are.
    Colors Mixed(Colors colors, float share) const
    {
        // With a share of 0.25, a red of 0.8 that fades to 0 comes out as 0.2.
        for (Rgba& pen : std::span(colors).subspan(Start, Count))
            pen = {std::lerp(Color.r, pen.r, share), std::lerp(Color.g, pen.g, share), std::lerp(Color.b, pen.b, share),
                   std::lerp(Color.a, pen.a, share)};
        return colors;
    }
};

/// Calls `show` once a frame, with 0 at first and 1 in the end.
Task<> Glide(const CutsceneState& state, int speed, std::function<void(float)> show)
{
    const double seconds = CutsceneTiming::FadeDurationSeconds(FadeRamp::PaletteWrites(speed));
    const FrameLoop& loop = FrameLoop::Current();
    const double start = loop.Now().realSeconds;
    // The test looks at the time of the last call, so a late frame still gets a share of exactly 1
    // before the loop ends. If the scene is hurried or seconds is 0, that call may not come, and
    // the callers have to set their final state themselves.
    for (double elapsed = 0; elapsed < seconds && !state.IsHurried;) {
        elapsed = loop.Now().realSeconds - start;
        show(static_cast<float>(std::min(1.0, elapsed / seconds)));
        co_await NextUpdate(loop.Quitting());
    }
}

Task<> RunFadeIn(FadeIn command, CutsceneState& state)
{
    const Colors palette = state.CurrentPalette();
    const auto pens = FadedPens::Of(command, palette, state);
    if (!pens)
        co_return;
    if (state.Pages().TakeFadeIn()) {
        state.ShowPens(SceneLayers::Drawn);
        co_return;
    }
    co_await Glide(state, command.Speed, [&](float share) {
        state.Palettes.ShowInstead(pens->Mixed(palette, share));
        state.ShowPens(SceneLayers::Drawn);
        if (pens->ReachThePage())
            state.LightPage(share);
    });
    // Needed even after a whole glide, as ShowInstead was given the mixed colours.
    state.Palettes.Set(palette);
    if (pens->ReachThePage())
        state.LightPage(1);
}

Task<> RunFadeOut(FadeOut command, CutsceneState& state)
{
    // Pen 0 may be left out: a fade from pen 1 over PenCount - 1 pens counts as whole.
    const bool fadesAll = command.Start <= 1 && command.Length >= ScenePalettes::PenCount - 1;
    if (fadesAll && co_await state.Pages().HoldAsync())
        co_return;
    const Colors palette = state.CurrentPalette();
    const auto pens = FadedPens::Of(command, palette, state);
    if (!pens)
        co_return;
    // The page darkens from the light it has now: from 0.6, half-way through, it is at 0.3.
    const float light = state.PageLight();
    co_await Glide(state, command.Speed, [&](float share) {
        state.Palettes.ShowInstead(pens->Mixed(palette, 1 - share));
        state.ShowPens(SceneLayers::Previous);
        if (pens->ReachThePage())
            state.LightPage(light * (1 - share));
    });
    state.Palettes.Set(palette);
    // A blanked page stays dark; otherwise the light from before the fade returns.
    state.LightPage(state.IsBlanked ? 0 : light);
    // A wipe starts from Previous, so after a whole fade it starts from the plain colour.
    if (fadesAll)
        state.Layers.Fill(SceneLayers::Previous, command.Color);
}

template <class Command, std::size_t Range>
void AddRange(AnimationCommandMap& map)
{
    map.On<Command>([](const Command& c, CutsceneState& state) { state.Ranges[Range] = {c.Start, c.End}; });
}
} // namespace

void AddColors(AnimationCommandMap& map)
{
    map.On<FadeIn>(RunFadeIn);
    map.On<FadeOut>(RunFadeOut);
    AddRange<SetRange1, 0>(map);
    AddRange<SetRange2, 1>(map);
    AddRange<SetRange3, 2>(map);
    map.On<StartPaletteCycle>([](const StartPaletteCycle& c, CutsceneState& state) {
        std::vector<PaletteCycle> cycles;
        // Each bit of Range picks a range: 5, binary 101, picks the first and the third. A Step of
        // 0 gives a direction of 1.
        for (std::size_t i = 0; i < state.Ranges.size(); i++)
            if (static_cast<int>(c.Range) >> i & 1)
                cycles.push_back({state.Ranges[i].Start, state.Ranges[i].End, c.Step < 0 ? -1 : 1});
        state.Palettes.StartCycles(cycles);
    });
    map.On<ResetPalette>([](const ResetPalette&, CutsceneState& state) {
        state.Palettes.StartCycles({});
        state.Palettes.Set(state.CurrentPalette());
    });
}

} // namespace Quillmere
