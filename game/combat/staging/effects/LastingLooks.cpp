/*
 * Keeps the looks on display in step with the spells that are active on living fighters. At the
 * pace of the effect frames, Update lists what should be seen, matches it with what is shown, and
 * then removes or adds the difference. Telling delays both: old looks stay while it has deeds, and
 * new ones wait while it is busy. Shake runs at the same pace but doesn't wait for Telling.
 */
#include "game/combat/staging/effects/LastingLooks.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/staging/Telling.hpp"
#include "game/combat/view/SpellVisuals.hpp"

namespace Quillmere {

namespace {
struct Wanted {
    CombatantPtr who;
    LingeringVisual look;
};

// One entry for each effect with a look, so two effects with the same look on one fighter give two
// entries.
std::vector<Wanted> WantedOn(const CombatRuntime& fight)
{
    std::vector<Wanted> wanted;
    for (Combatant* const who : fight.State.Encounter.AllCombatants()) {
        if (who->IsDead())
            continue;
        for (const ActiveSpellEffect* const effect : fight.State.Encounter.Effects.EffectsOf(*who)) {
            const Spell* const spell = fight.State.Files->Spells.Find(effect->SpellNumber);
            const auto look = spell ? SpellVisuals::Lingering(*spell) : LingeringVisual();
            if (look.Kind != LingeringVisualKind::None)
                wanted.push_back({who->shared_from_this(), look});
        }
    }
    return wanted;
}
} // namespace

void LastingLooks::Update()
{
    const double now = FrameLoop::Current().Now().seconds;
    if (now < _nextFrame)
        return;
    // Counted from now, so frames missed by a late update aren't made up.
    _nextFrame = now + SpellVisuals::FrameSeconds;
    Shake();
    const Telling& telling = *Object().Find<Telling>();
    auto missing = WantedOn(*_stage->Board->Fight);
    // Each shown look strikes out one equal entry, and what remains in the list still has to be
    // added. An entry leaves _looks when its handle is empty.
    std::erase_if(_looks, [&](const Handle<LingeringSpellVfx>& shown) {
        const auto same = std::ranges::find_if(
            missing, [&](const Wanted& each) { return each.who == shown->Who && each.look == shown->Look; });
        if (same != missing.end())
            missing.erase(same);
        else if (!telling.HasDeeds()) // one must see what ends the spell
            Object().In().Destroy(&shown->Object());
        return !shown;
    });
    // Nothing is lost by leaving here, since the list is built anew next time.
    if (telling.IsBusy())
        return;
    for (const auto& [who, look] : missing)
        _looks.push_back(&LingeringSpellVfx::Add(Object(), _stage, who, look));
}

void LastingLooks::Shake()
{
    const CombatGrid& grid = _stage->Board->Fight->State.Board.Grid;
    // Everyone shaken last time is first put back, which also stops those who have left the fire.
    // The list is emptied before the loop below fills it again.
    for (const CombatantPtr& who : std::exchange(_shaking, {})) {
        if (CreatureFigure* const figure = _stage->FigureOf(who))
            figure->Shake({});
    }
    for (Combatant* const who : _stage->Board->Fight->State.Encounter.AllCombatants()) {
        if (who->IsDead() || grid.TerrainAt(who->Cell) != CombatTerrain::Burning ||
            grid.EffectTimerAt(who->Cell) == CombatGrid::NoEffect)
            continue;
        if (CreatureFigure* const figure = _stage->FigureOf(who->shared_from_this())) {
            figure->Shake(LingeringSpellVfx::ShakeOffset());
            _shaking.push_back(who->shared_from_this());
        }
    }
}

} // namespace Quillmere
