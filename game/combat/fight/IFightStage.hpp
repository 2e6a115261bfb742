#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class CombatGrid;
struct Combatant;
class RuntimeContainer;
struct SpellVisual;

using CombatantPtr = std::shared_ptr<Combatant>;
/// What a fight tells whoever shows it.
class IFightStage {
public:
    virtual ~IFightStage() = default;

    virtual void PlaySfx(int) {}
    virtual void PlaySpellArm(int) {} // a spell is readied; by its animation's kind
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {} // from, which may be null, and to
    virtual void ShowDialog(int) {}
    virtual Task<> OpenStolenPack(std::shared_ptr<RuntimeContainer>) { return {}; }
    virtual void LayOutGround(CombatGrid&) {}
};

} // namespace Quillmere
