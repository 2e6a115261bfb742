/*
 * Works out what the player's next click would do with whatever is armed, and turns that into
 * rings on the board, a label, a hit chance and the side panel. Besides the fight it keeps only
 * the armed variant and the cursor; the rest is computed on each call from the encounter, the
 * board and the forecasts, so answers follow the fight as it changes. RingFor holds the rules for
 * a cell: MarkedCells draws its answer, and TakesCell builds on it. No order is given here;
 * FightHand arms things, reads them back with What and carries out the click.
 */
#include "game/world/fights/FightAim.hpp"

#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/CombatItemUse.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/rules/shots/SpellAims.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/world/fights/Fight.hpp"

namespace Quillmere {

// Replaces whatever was armed before. The board's marks hold their own copy of the armed state, so
// the variant must change only through here.
void FightAim::Arm(Armed::Any armed)
{
    _armed = std::move(armed);
    // IsArmed reads _armed, so this has to follow the move above.
    _fight.Board->Marks->IsArmed = IsArmed();
}

bool FightAim::PlacesHelpers() const
{
    // The looked-up use is dereferenced unchecked, so a Thing may be armed only for an object that
    // has a combat use. FightHand::UseAsync returns early for objects without one.
    const auto* const thing = As<Armed::Thing>();
    return thing && CombatItemUse::For(thing->ObjectId)->Effect == CombatItemUse::Effect::Summon;
}

std::string FightAim::Name() const
{
    if (As<Armed::Shot>())
        return UiTemplates::Format(UiTemplates::HudStoneShoot);
    if (const auto* const thing = As<Armed::Thing>())
        return _fight.Game->Session->Containers.ObjectInfo()->KindOf(thing->ObjectId).Name;
    const auto* const armed = As<Armed::Spell>();
    // The catalogue may not know the armed id; the name is then empty, just as when nothing with a
    // name is armed.
    const Spell* const spell = armed ? _fight.Game->Files->Spells.Find(armed->Id) : nullptr;
    return spell ? spell->Name : "";
}

bool FightAim::SeeksGround() const
{
    // A decoy spell is aimed in two steps. Until LooksLike is set its click is judged by the
    // spell's own targeting; once it is set, the click is for the cell where the decoy will stand.
    const auto* const spell = As<Armed::Spell>();
    return PlacesHelpers() || (spell && (spell->LooksLike || SpellTargetingRules::AimOf(TargetingOf(*spell)) ==
                                                                 SpellTargetingRules::Aim::ClearGround));
}

std::string FightAim::ActionAt(BoardCell cell) const
{
    if (!IsArmed())
        return {};
    // The order of the tests matters. Helpers are armed as a Thing too, so PlacesHelpers must be
    // asked before the plain Thing, or placing would be called using. The last two labels are left
    // for spells: one with a fighter under the cell, one without.
    return UiTemplates::Format(As<Armed::Look>()    ? UiTemplates::HudInspect
                               : As<Armed::Shot>()  ? UiTemplates::HudStoneShoot
                               : PlacesHelpers()    ? UiTemplates::TouchPlace
                               : As<Armed::Thing>() ? UiTemplates::TouchUse
                               : Under(cell)        ? UiTemplates::TouchCast
                                                    : UiTemplates::TouchCastHere);
}

const Combatant* FightAim::Acting() const
{
    return _fight.Orders().Acting();
}

void FightAim::SetCursor(std::optional<BoardCell> cell, bool isByButtons)
{
    _cursor = _fight.Board->Marks->Cursor = cell;
    _cursorIsByButtons = isByButtons;
}

Combatant* FightAim::Under(BoardCell cell) const
{
    const auto* const spell = As<Armed::Spell>();
    // An unknown spell has targeting -1 and is compared like any other, so it seeks bodies only if
    // -1 meant that aim.
    const bool seeksBodies =
        spell && SpellTargetingRules::AimOf(TargetingOf(*spell)) == SpellTargetingRules::Aim::DownedActor;
    return seeksBodies ? _fight.Encounter().BodyAt(cell) : _fight.Encounter().LiveCombatantAt(cell);
}

bool FightAim::TakesCell(BoardCell cell) const
{
    // Under depends on what is armed, so the same cell can give a fallen fighter with one spell
    // and a living one with another.
    const Combatant *const acting = Acting(), *const who = Under(cell);
    const bool looks = As<Armed::Look>(); // RingFor gives a ring for every cell then
    return acting && RingFor(*acting, cell) && (!looks || (who && IsLivingEnemy(*who)));
}

int FightAim::TargetingOf(const Armed::Spell& spell) const
{
    const Spell* const record = _fight.Game->Files->Spells.Find(spell.Id);
    return record ? record->TargetingType : -1;
}

bool FightAim::Takes(const Armed::Spell& spell, const Combatant& acting, const Combatant* who, BoardCell cell) const
{
    // There are three cases. A decoy whose model is chosen needs a cell that accepts a summon, and
    // `who` is ignored. A spell without a target is tested against the cell. Any other spell needs
    // a fighter, so a null `who` gives false.
    const TrapPuzzle& board = _fight.Runtime->State.Board;
    const int type = TargetingOf(spell);
    if (spell.LooksLike)
        return CombatPlacement::AcceptsSummon(board.Grid, cell);
    return SpellTargetingRules::CastsWithoutATarget(type)
               ? SpellAims::Takes(_fight.Encounter(), board, type, cell)
               : who && SpellAims::Takes(_fight.Encounter(), board, type, acting, *who);
}

bool FightAim::IsLivingEnemy(const Combatant& who) const
{
    return !who.IsDead() && _fight.Encounter().IndexOf(who);
}

bool FightAim::HasShotAt(const Combatant& acting, const Combatant& target) const
{
    constexpr int likeAttacks = 0; // the targeting of spells that fly to an enemy in sight
    // Shots borrow the sight rule of spells, so a change to that targeting type in SpellAims also
    // changes whom a shot can reach.
    return SpellAims::Takes(_fight.Encounter(), _fight.Runtime->State.Board, likeAttacks, acting, target);
}

bool FightAim::IsInReach(const Combatant& acting, const Combatant& who) const
{
    return !_fight.Runtime->Forecasts.WayToThrustAt(acting, who).empty();
}

int FightAim::PreviewedQuarrel(const Combatant& acting, int selected) const
{
    // Both the hovered button and the selected kind go in, so the panel can preview a kind that is
    // not the armed one. The callback supplies how many quarrels of a kind the fighter has.
    return ShootTargetPanel::PreviewedKind(_fight.Game->Quarrels->HoveredActionId(), selected,
                                           [&](int kind) { return _fight.Runtime->Fighters.QuarrelsOf(acting, kind); });
}

std::optional<int> FightAim::HitChance(const Combatant& enemy) const
{
    const Combatant* const acting = Acting();
    const FightForecasts& forecasts = _fight.Runtime->Forecasts;
    if (!acting)
        return {};
    if (const auto* const shot = As<Armed::Shot>())
        return HasShotAt(*acting, enemy) ? forecasts.ChanceOfShot(*acting, enemy, shot->QuarrelKind) : std::nullopt;
    // A look, a thing or empty hands leave this null, and the chance is then none.
    const auto* const spell = As<Armed::Spell>();
    return spell && Takes(*spell, *acting, &enemy, enemy.Cell)
               ? forecasts.ChanceOfSpell(*acting, enemy, spell->Id, spell->Power)
               : std::nullopt;
}

std::shared_ptr<const CombatPanelContent> FightAim::Panel(const Combatant* pointedAt) const
{
    const FightPanels& panels = _fight.Runtime->Panels;
    const auto show = [](CombatPanelContent content) {
        return std::make_shared<const CombatPanelContent>(std::move(content));
    };
    const Combatant* const acting = Acting();
    // Nobody awaits orders here. An enemy's turn gives an empty panel, while a null one is
    // returned when there is no current fighter or the current one is on the party's side.
    if (!acting) {
        const CombatEncounter& all = _fight.Encounter();
        const bool isFoesTurn = all.Current && !all.IsOnPartySide(*all.Current);
        return isFoesTurn ? show({}) : nullptr;
    }
    if (const auto* const shot = As<Armed::Shot>()) {
        return show(panels.ShotAt(*acting, pointedAt, PreviewedQuarrel(*acting, shot->QuarrelKind), shot->QuarrelKind));
    }
    if (const auto* const spell = As<Armed::Spell>()) {
        // A fighter whom the spell can't take is passed on as null, so the panel describes the
        // spell without a target.
        const bool isTarget = pointedAt && Takes(*spell, *acting, pointedAt, pointedAt->Cell);
        return show(panels.SpellAt(*acting, isTarget ? pointedAt : nullptr, spell->Id, spell->Power));
    }
    if (As<Armed::Thing>())
        return show(PlacesHelpers() ? CombatPanelContent() : SpellTargetPanel::Content("", {}));
    // Only Nothing and Look get this far. With Look armed the acting fighter's own statistics
    // stay, even when the pointer is on someone in reach.
    return show(!IsArmed() && pointedAt && IsInReach(*acting, *pointedAt) ? panels.MeleeAgainst(*acting, *pointedAt)
                                                                          : panels.StatsOf(*acting));
}

std::vector<FightBoard::Mark> FightAim::MarkedCells() const
{
    const Combatant* const current = _fight.Encounter().Current;
    std::vector<FightBoard::Mark> marks;
    // The current fighter can be dead while still current, and then gets no ring.
    if (_fight.Runtime->State.HasEnded || !current || current->IsDead())
        return marks;
    const Combatant* const acting = Acting();
    marks.push_back({ArenaOverlayKind::ActingCell, current->Cell});
    // The acting cell already has its mark, so a cursor on it adds no second one.
    if (!acting || !_cursor || *_cursor == acting->Cell)
        return marks;
    if (const auto ring = RingFor(*acting, *_cursor))
        marks.push_back({*ring, *_cursor});
    else if (_cursorIsByButtons)
        marks.push_back({ArenaOverlayKind::NoneCell, *_cursor});
    return marks;
}

/// The ring that tells what a click on the cell does. None when it does nothing.
std::optional<ArenaOverlayKind> FightAim::RingFor(const Combatant& acting, BoardCell cell) const
{
    using enum ArenaOverlayKind;
    // Tested in order of what is armed, with empty hands last. PlacesHelpers again comes before
    // the general Thing, which would demand a living enemy on the cell and so refuse the free
    // cells that helpers need.
    const Combatant* const who = Under(cell);
    const auto ring = [](ArenaOverlayKind kind, bool isMeant) { return isMeant ? std::optional(kind) : std::nullopt; };
    if (As<Armed::Look>())
        return PickCell;
    if (As<Armed::Shot>())
        return ring(AimCell, who && HasShotAt(acting, *who));
    if (const auto* const spell = As<Armed::Spell>())
        return ring(spell->LooksLike ? PickCell : AimCell, Takes(*spell, acting, who, cell));
    if (PlacesHelpers())
        return ring(PickCell, CombatPlacement::AcceptsSummon(_fight.Runtime->State.Board.Grid, cell));
    if (const auto* const thing = As<Armed::Thing>())
        return ring(AimCell,
                    who && IsLivingEnemy(*who) && CombatItemUse::For(thing->ObjectId)->Reaches(acting.Cell, cell));
    if (who)
        return ring(TargetCell, IsInReach(acting, *who));
    // An empty way means that the fighter can't walk there, so the cell gets no ring.
    return ring(MoveCell, !_fight.Runtime->Forecasts.WayTo(acting, cell).empty());
}

} // namespace Quillmere
