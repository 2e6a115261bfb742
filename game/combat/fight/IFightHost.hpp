#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class CombatGrid;
struct Combatant;
class RuntimeContainer;
struct SpellVisual;

using CombatantPtr = std::shared_ptr<Combatant>;

/// What a fight asks of the rest of the game. By default nothing happens.
class IFightHost {
public:
    virtual ~IFightHost() = default;

    virtual void PlaySfx(int) {}
    virtual void PlaySpellArm(int) {} // the sound of a spell, by its AnimationEffectType
    /// Takes the caster and the target. Either may be null.
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {}
    virtual void ShowDialog(int) {}
    virtual Task<> OpenStolenPack(std::shared_ptr<RuntimeContainer>) { return {}; }
    virtual void LayOutGround(CombatGrid&) {}
};

} // namespace Quillmere
