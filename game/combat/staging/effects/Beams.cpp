/*
 * Two spell effects share one beam, which is drawn along a run of places and bent anew in each
 * frame. CrystalZap shows only the beam, while DiamondFired puts a picture at the first place,
 * sends the beam along the rest and ends with a burst.
 */
#include "engine/base/Random.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/staging/effects/GlowLines.hpp"
#include "game/combat/staging/effects/SpellFlows.hpp"
#include "game/combat/view/SpellTints.hpp"

namespace Quillmere {

/// A line along the crystals, shaken sideways between its ends.
static std::vector<Vec3> Jittered(const std::vector<Vec3>& run)
{
    constexpr Vec3 up{0, 2.82f, 0};
    constexpr double most = 2;
    const Vec3 way = run.back() - run.front();
    // A horizontal direction across the run. When both ends coincide there is none, and the beam
    // stays unshaken. `run` must not be empty.
    const Vec3 aside = Length(way) > 0.00001f ? Cross(Normalized(way), {0, 1, 0}) : Vec3{};
    std::vector<Vec3> beam;
    for (std::size_t i = 0; i < run.size(); i++) {
        const bool isEnd = i == 0 || i + 1 == run.size();
        const double jitter = isEnd ? 0 : (2 * EngineRandom().NextReal() - 1) * most;
        beam.push_back(run[i] + up + aside * static_cast<float>(jitter));
        // Midpoints are added unshaken, so each bend stays between its neighbours: three crystals
        // give five points, of which only the middle one moves.
        if (i + 1 < run.size())
            beam.push_back((run[i] + run[i + 1]) * 0.5f + up);
    }
    return beam;
}

/// Shows a flickering beam. `walker` is white meanwhile, and may be null.
static Task<> Beam(SpellFlows::Effect on, CombatantPtr walker, std::vector<Vec3> run)
{
    constexpr int frames = 10, pen = 175, zapCue = 69;
    constexpr float width = 0.12f;
    GlowLines line(*on->Root, GlowLines::In::World);
    for (int frame = 0; frame < frames; frame++) {
        on->Tint(walker, SpellTints::White, 1);
        // Ten frames give nine cues, as the first is silent. Tint and cue come even when the run
        // is too short for a line.
        if (frame > 0)
            on->Use->Sounds->Cue(zapCue);
        if (run.size() >= 2)
            line.Draw(0, Jittered(run), on->Pen(pen), width);
        co_await on->Frames(1);
    }
    line.Draw(0, {}, {}, width);
}

Task<> SpellFlows::CrystalZap(Effect on)
{
    const auto& cells = on->Visual.Cells;
    return cells.empty() ? Beam(on, on->To, on->CrystalsThroughStruck())
                         : Beam(on, nullptr, on->PlacesOf(cells, on->To));
}

Task<> SpellFlows::DiamondFired(Effect on)
{
    constexpr int blastCue = 29;
    const std::vector<Vec3> run = on->PlacesOf(on->Visual.Cells, on->From);
    if (run.empty()) {
        on->Use->Sounds->Cue(blastCue);
        co_return;
    }
    Handle<SceneObject> diamond;
    if (on->Visual.Shape > 0)
        diamond = on->AddPicture(on->Visual.Shape);
    if (diamond)
        diamond->SetWorldPosition(run.front());
    // The first place belongs to the diamond, so a line needs at least three places in all.
    co_await Beam(on, nullptr, {run.begin() + 1, run.end()});
    on->Use->Sounds->Cue(blastCue);
    // The lambda refers to `run`, which lives in this coroutine until the burst is over.
    co_await Burst(on, {[&] { return std::optional(run.front()); }, on->Visual.Colour, on->Visual.Spread});
}

} // namespace Quillmere
