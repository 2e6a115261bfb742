/*
 * Sets up a fight between one party member and one monster, and supplies sample spell effects to
 * play on them. Open builds the runtime from the session and the fight files; the constructor then
 * cuts both sides down to a single fighter and places them.
 */
#include "tools/dev/Duel.hpp"

#include "engine/services/Services.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/core/session/GameSession.hpp"

namespace Quillmere::Tools {

static std::shared_ptr<CombatRuntime> Open(Services& services)
{
    const auto files = FightFiles::Load(services.Get<IResourceProviderService>());
    // Throws here, so that the constructor can take the first template without a check.
    if (files->MonsterTemplates.empty())
        throw Errors::NotFound("This copy has nobody to fight with.");
    return std::make_shared<CombatRuntime>(services.Share<GameSession>(), std::make_shared<IFightHost>(), files,
                                           FightOpening());
}

// Fight must be set before Member, which is taken from its party; the order of declaration in the
// struct ensures this.
Duel::Duel(Services& services)
    : Fight(Open(services)), Member(Fight->State.Encounter.Party.at(0)), Foe(std::make_shared<Combatant>())
{
    CombatEncounter& encounter = Fight->State.Encounter;
    // Member holds a share of its own, so replacing the list doesn't lose the fighter.
    encounter.Party = {Member};
    encounter.Enemies = {Foe};
    Foe->Creature = Fight->State.Files->MonsterTemplates.begin()->first;
    Foe->Health = Foe->Stamina = 10;
    Member->Cell = {2, 5};
    Foe->Cell = {4, 5};
    encounter.FaceTarget(*Member);
    encounter.FaceTarget(*Foe);
}

const std::vector<SpellVisual>& Duel::Visuals()
{
    using enum SpellVisualKind;
    // Both lists are built at the first call and live until the program ends, so the returned
    // reference stays valid.
    static const std::vector<BoardCell> cells{{3, 4}, {4, 4}, {5, 4}, {6, 4}};
    static const std::vector<SpellVisual> visuals{
        {.Kind = PaletteFlash, .Colour = 200},
        {.Kind = StormFlash},
        {.Kind = KnockbackSweep, .Spread = 4},
        {.Kind = SparkBurst, .Colour = 160, .Spread = 45, .Tint = 1},
        {.Kind = FluxVortex, .Colour = 134},
        {.Kind = ParticleBlast, .Colour = 200},
        {.Kind = Sink},
        {.Kind = Whirlwind},
        {.Kind = WhirlwindFlight},
        {.Kind = HopBurst},
        {.Kind = CrystalZap, .Cells = cells},
        {.Kind = DiamondFired, .Colour = 111, .Spread = 25, .Cells = cells, .Shape = 10},
        {.Kind = Rebound},
        {.Kind = StolenItemFlight},
        {.Kind = CasterPose},
    };
    return visuals;
}

} // namespace Quillmere::Tools
