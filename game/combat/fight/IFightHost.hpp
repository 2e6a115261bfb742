#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class CombatGrid;
struct Combatant;
class RuntimeContainer;
struct SpellVisual;

using CombatantPtr = std::shared_ptr<Combatant>;

/// The game around a fight: it plays the sounds, shows what is said, opens packs and knows the ground. This one does
/// nothing.
class IFightHost {
public:
    virtual ~IFightHost() = default;

    virtual void PlaySfx(int) {}
    virtual void PlaySpellArm(int) {} // the sound of a spell that is readied, by the kind of its animation
    virtual void PlaySpellVisual(const SpellVisual&, CombatantPtr, CombatantPtr) {} // from, which may be null, and to
    virtual void ShowDialog(int) {}
    virtual Task<> OpenStolenPack(std::shared_ptr<RuntimeContainer>) { return {}; }
    virtual void LayOutGround(CombatGrid&) {}
};

} // namespace Quillmere
