/*
 * Links each kind of visual to the coroutine that plays it, through one constant table. Find
 * searches that table and hands out a pointer into it, which stays valid while the program runs
 * and which nobody frees. The caller then starts `Play` with shared ownership of the effect.
 */
#include "game/combat/staging/effects/SpellEffects.hpp"

#include "game/combat/staging/effects/SpellFlows.hpp"

namespace Quillmere {

using enum SpellVisualKind;

// An effect without a pose function ends at once. `effect` is taken by value, so the coroutine
// keeps it alive while the pose plays.
static Task<> PoseAsync(std::shared_ptr<SpellEffect> effect)
{
    if (effect->Use->PoseAsync)
        co_await effect->Use->PoseAsync(effect->From, effect->To);
}

// A row that leaves out `Moves` has false. A kind needs a row here to be found at all.
static constexpr SpellEffects::Kind Kinds[] = {
    {.Visual = PaletteFlash, .Play = SpellFlows::PaletteFlash},
    {.Visual = StormFlash, .Play = SpellFlows::StormFlash},
    {.Visual = KnockbackSweep, .Play = SpellFlows::KnockbackSweep},
    {.Visual = SparkBurst, .Play = SpellFlows::SparkBurst},
    {.Visual = FluxVortex, .Play = SpellFlows::FluxVortex},
    {.Visual = ParticleBlast, .Play = SpellFlows::ParticleBlast},
    {.Visual = Sink, .Play = SpellFlows::Sink, .Moves = true},
    {.Visual = Whirlwind, .Play = SpellFlows::Whirlwind},
    {.Visual = WhirlwindFlight, .Play = SpellFlows::WhirlwindFlight, .Moves = true},
    {.Visual = HopBurst, .Play = SpellFlows::HopBurst, .Moves = true},
    {.Visual = CrystalZap, .Play = SpellFlows::CrystalZap},
    {.Visual = DiamondFired, .Play = SpellFlows::DiamondFired},
    {.Visual = Rebound, .Play = SpellFlows::Rebound},
    {.Visual = StolenItemFlight, .Play = SpellFlows::StolenItemFlight},
    {.Visual = CasterPose, .Play = PoseAsync},
};

auto SpellEffects::Find(SpellVisualKind visual) -> const Kind*
{
    const auto* const found = std::ranges::find(Kinds, visual, &Kind::Visual);
    // The search gives the end of the table when nothing matches, and that must not be
    // dereferenced.
    return found == std::end(Kinds) ? nullptr : found;
}

} // namespace Quillmere
