#pragma once

#include "engine/tasks/Task.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

namespace Quillmere {

struct Combatant;
class RuntimeContainer;
struct SpellVisual;

using CombatantPtr = std::shared_ptr<Combatant>;

/// What a fight asks of the rest of the game. By default nothing happens.
class IFightHost {
public:
    virtual ~IFightHost() = default;

    virtual void PlaySfx(int) {}        // at once: only for FightCues
    virtual void PlaySpellSound(int) {} // gets the spell's AnimationEffectType
    /// Takes the caster and the target. Either may be null. The effect and its sound wait for their turn.
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {}
    virtual void ShowDialog(int) {}
    virtual Task<> OpenStolenPack(std::shared_ptr<RuntimeContainer>) { return {}; }
    virtual void LayOutGround(CombatGrid&) {}
    /// Whether a cell lies on open land. Empty when all do.
    virtual CellTest OpenGround() { return {}; }
};

} // namespace Quillmere
