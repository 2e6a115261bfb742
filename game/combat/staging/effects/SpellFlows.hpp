#pragma once

#include "game/combat/staging/effects/SpellEffect.hpp"

/// The functions that play the effects of spells, with their sounds.
namespace Quillmere::SpellFlows {

using Effect = std::shared_ptr<SpellEffect>;

// Effects on one fighter
Task<> PaletteFlash(Effect on);
Task<> StormFlash(Effect on);
Task<> KnockbackSweep(Effect on);
Task<> SparkBurst(Effect on);
Task<> FluxVortex(Effect on);
Task<> ParticleBlast(Effect on);
Task<> Sink(Effect on);
Task<> Whirlwind(Effect on);

// Effects that fly from one fighter to another
Task<> WhirlwindFlight(Effect on);
Task<> HopBurst(Effect on);
Task<> Rebound(Effect on);
Task<> StolenItemFlight(Effect on);

// Effects on the crystals of a trap
Task<> CrystalZap(Effect on);
Task<> DiamondFired(Effect on);

/// Sparks that rise, fall and bounce, with shadows. They end early when `Place` gives none.
struct Sparks {
    std::function<std::optional<Vec3>()> Place;
    int Colour = 0; // an index into the palette; 0: a new random colour for each spark in each frame
    int Spread = 0;
};
Task<> Burst(Effect on, Sparks sparks);

} // namespace Quillmere::SpellFlows
