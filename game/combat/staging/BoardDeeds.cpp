/*
 * Takes what waits in the fighters' Staging and turns it into gestures, missiles, sounds, numbers
 * and falls. Act and Show empty pending fields as they read them and start tasks that nobody
 * awaits, while places in Telling settle which goes first. A fighter in _awaited has a missile on
 * its way to him: LandAsync passes him over, and Arrive shows his harm when it gets there. Figures
 * can vanish during a wait, so the tasks hold handles or look them up again afterwards.
 */
#include "game/combat/staging/BoardDeeds.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/blows/HitReaction.hpp"
#include "game/combat/staging/BoardFlights.hpp"
#include "game/combat/staging/BoardThings.hpp"
#include "game/combat/staging/effects/EffectQueue.hpp"
#include "game/options/GameOptions.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/travel/ITravelScreen.hpp"

namespace Quillmere {

using enum Telling::Beat;

void BoardDeeds::Act()
{
    for (Combatant* const each : _board->Fight->State.Encounter.AllCombatants()) {
        // Whoever still has to walk keeps his deed in Staging, for a later call to take.
        if (Figures().HasToWalk(*each))
            continue;
        if (Deed deed = Take(*each); deed.Blow || deed.Flight != 0 || !deed.Cues.empty())
            Forget(ActAsync(each->shared_from_this(), std::move(deed)), Logger("Arena"));
    }
}

void BoardDeeds::Show()
{
    Act();
    std::vector<CombatantPtr> fallen, struck;
    for (Combatant* const each : _board->Fight->State.Encounter.AllCombatants()) {
        const CombatantPtr who = each->shared_from_this();
        const CombatantStaging& arrives = who->Staging;
        if (arrives.DamageFloat || arrives.HitReactionTimer > 0 || !arrives.LandingCues.empty() ||
            !arrives.LandingVisuals.empty())
            struck.push_back(who);
        // The flag is set as it is read, so a death starts one fall. For the living the exchange
        // isn't reached, and the flag stays as it is.
        if (who->IsDead() && !std::exchange(who->Staging.DeathShown, true))
            fallen.push_back(who);
        else if (std::exchange(who->Staging.RunOffPending, false))
            Forget(RunOffAsync(who), Logger("Arena"));
    }
    Object().Find<EffectQueue>()->Continue();
    if (!struck.empty())
        Forget(LandAsync(std::move(struck)), Logger("Arena"));

    std::ranges::stable_sort(fallen, {}, [](const CombatantPtr& who) { return who->Staging.DeathOrder; });
    for (const CombatantPtr& who : fallen) {
        const CombatantStaging& staging = who->Staging;
        // The rung goes along by value, since Land may end the hit reaction before the fall has
        // its turn.
        Forget(FallAsync(who, staging.HitReactionTimer > 0 ? staging.HitReactionRemap : 0), Logger("Arena"));
    }
}

Task<> BoardDeeds::MeetAsync(CombatantPtr who, CombatantStaging::Stop met)
{
    // Only the hit part of Staging is swapped. The harm of this stop must be there before the shot
    // flies, because Arrive shows it from Staging.
    CombatantHit& hit = who->Staging;
    std::swap(hit, met.Hit); // what hits him later has to wait
    BoardThings& things = *Object().Find<BoardThings>();
    things.Spring(met.Cell);
    if (met.Shot) {
        const bool hitsSomebody = met.Shot->Victim != nullptr;
        co_await FlyAsync(std::move(*met.Shot));
        if (!hitsSomebody)
            things.Show(); // it may have broken crystals
    }
    for (auto& [effect, from, to] : met.Effects)
        co_await Object().Find<EffectQueue>()->PlayAsync(std::move(effect), from, to, met.Cell);
    // If the shot has hit him, Arrive has taken his number already and DamageFloat is empty.
    // Without a missile, the harm of this stop is shown here.
    Land(*who);
    if (!hit.IsFatal) // the next number would cover this one
        co_await Until([this] { return FrameLoop::Current().Now().seconds >= _numberEnds; }, Life());
    std::swap(hit, met.Hit);
}

static CreatureAnimationKind KindOf(int slot)
{
    using enum CreatureAnimationKind;
    switch (slot) {
    case CombatAnimSlot::Thrust:
        return Thrust;
    case CombatAnimSlot::Crossbow:
        return Crossbow;
    case CombatAnimSlot::Windup:
        return Windup;
    case CombatAnimSlot::CastSwing:
        return Cast;
    default:
        return Swing;
    }
}

auto BoardDeeds::Take(Combatant& who) const -> Deed
{
    CombatantStaging& staging = who.Staging;
    Deed deed;
    if (std::exchange(staging.SwingPending, false))
        deed.Blow = KindOf(staging.PendingAttackSlot);
    deed.Runs = std::exchange(staging.PendingAttackRuns, 1);
    deed.Cues = std::exchange(staging.SwingCues, {});
    deed.Flight = std::exchange(staging.FlightEffectId, 0);
    deed.Arc = {std::exchange(staging.FlightArcSteps, 0), std::exchange(staging.FlightArcDelta, 0)};
    deed.MissEnd = std::exchange(staging.FlightMissEnd, {});
    // FlightTo isn't cleared, so it counts only when something flies now. A missile with a MissEnd
    // gets no target.
    if (deed.Flight != 0 && !deed.MissEnd)
        deed.Target = _board->Find(staging.FlightTo);
    return deed;
}

Task<> BoardDeeds::ActAsync(CombatantPtr who, Deed deed)
{
    Telling::Place flight;
    // Taken before the blow and held until the task ends, so what waits for flights to be over
    // can't slip in between the blow and the missile.
    if (deed.Flight != 0)
        flight = Order().Take(Flight, "something flies from " + _board->Fight->Fighters.NameOf(*who));
    if (deed.Target)
        _awaited.insert(deed.Target.get());
    const CombatantPtr target = deed.Target;
    const auto act = [&]() -> Task<> {
        co_await StrikeAsync(who, deed);
        co_await ShootAsync(who, deed);
    };
    // Arrive runs even when nothing flew; otherwise the target would stay in _awaited and
    // LandAsync would go on passing him over.
    co_await Finally(act, [&] { Arrive(target); });
}

Task<> BoardDeeds::StrikeAsync(CombatantPtr who, Deed deed)
{
    const auto blow = Order().Take(Blow, "a blow of " + _board->Fight->Fighters.NameOf(*who));
    CreatureFigure* const figure = Figures().FigureOf(*who);
    if (deed.Blow && figure) {
        figure->Heading = _board->FacingOf(who->FacingOctant);
        co_await figure->PlayAsync(*deed.Blow, deed.Runs);
    }
    // The sounds don't depend on a blow or a figure. This component may have gone during the
    // gesture, hence IsAlive.
    if (IsAlive())
        _board->Fight->Cues.Play(deed.Cues);
}

Task<> BoardDeeds::ShootAsync(CombatantPtr who, Deed deed)
{
    constexpr double atSomebody = 0.35;
    const CreatureFigure* const from = IsAlive() ? Figures().FigureOf(*who) : nullptr;
    if (deed.Flight == 0 || !from)
        co_return;
    BoardFlights::Flight flight{.Effect = deed.Flight, .From = from->Place(), .Seconds = atSomebody};
    if (const CreatureFigure* const to = deed.Target ? Figures().FigureOf(*deed.Target) : nullptr) {
        flight.To = to->Place();
        if (deed.Arc.ArcSteps > 0)
            flight.Arc = ThrownRockFlight::Arc(deed.Arc.ArcSteps, deed.Arc.ArcDelta);
    } else if (deed.MissEnd) {
        flight.To = _board->PlaceAt(*deed.MissEnd);
        // A miss flies level and takes longer the farther it goes, while a shot at somebody takes
        // 0.35 seconds from anywhere.
        flight.To.y = flight.From.y;
        flight.Seconds = BoardFlights::SecondsFor(flight.To - flight.From);
    } else {
        // There is nowhere to fly to, as when the target has no figure. ActAsync still lets Arrive
        // show his harm.
        co_return;
    }
    co_await Object().Find<BoardFlights>()->FlyAsync(std::move(flight));
}

Task<> BoardDeeds::FlyAsync(CellFlight cells)
{
    const auto place = Order().Take(Flight, "something flies over the board");
    // The middle of the cell: column 3, row 2 becomes 3.5, 2.5.
    const Vec2 from{static_cast<float>(cells.From.Column) + 0.5f, static_cast<float>(cells.From.Row) + 0.5f};
    BoardFlights::Flight flight{.Effect = cells.Effect, .From = _board->PlaceAt(from), .To = _board->PlaceAt(cells.To)};
    flight.Seconds = BoardFlights::SecondsFor(flight.To - flight.From);
    Logger("Arena").LogDebug("Blaster flight {0},{1} -> {2},{3}, victim {4}.", from.x, from.y, cells.To.x, cells.To.y,
                             cells.Victim ? fmt::format("{}", cells.Victim->Creature) : "none");
    if (cells.Victim)
        _awaited.insert(cells.Victim.get());
    _board->Fight->Cues.Play(cells.FiringCues);
    co_await Finally([&] { return Object().Find<BoardFlights>()->FlyAsync(flight); }, [&] { Arrive(cells.Victim); });
    if (IsAlive())
        _board->Fight->Cues.Play(cells.EndCues);
}

/// When two missiles fly at one fighter, the first to arrive shows all harm.
void BoardDeeds::Arrive(const CombatantPtr& at)
{
    // The set holds a fighter once, so erase gives 0 for a second missile.
    if (at && _awaited.erase(at.get()) != 0 && IsAlive())
        Land(*at);
}

/// Shows the hits on all fighters but those whom a missile has yet to reach.
Task<> BoardDeeds::LandAsync(std::vector<CombatantPtr> struck)
{
    const auto number = Order().Take(Number, "the numbers rise");
    co_await Order().TurnOf(number);
    for (const CombatantPtr& who : struck) {
        // Asked only now that the turn has come, as missiles may have set out or arrived during
        // the wait.
        if (!_awaited.contains(who.get()))
            Land(*who);
    }
}

void BoardDeeds::Land(Combatant& who)
{
    _board->Fight->Cues.PlayLanding(who);
    if (who.Staging.HitReactionTimer > 0) {
        if (CreatureFigure* const figure = Figures().FigureOf(who))
            figure->ShowHit(who.Staging.HitReactionRemap);
        HitReaction::End(who);
    }
    if (who.Staging.DamageFloat)
        ShowNumber(who);
}

void BoardDeeds::ShowNumber(Combatant& who)
{
    static const std::vector<int> harm = {129, 130, 131, 132, 133, 134, 135, 136},
                                  gain = {232, 233, 234, 235, 236, 237, 238, 239},
                                  miss = {143, 142, 141, 140, 139, 138, 137, 136};
    // Taking the number out keeps a later Land from showing it again. Land has made sure that
    // there is one.
    const int dealt = *std::exchange(who.Staging.DamageFloat, {});
    // Counted by the entries of `harm`, so the three lists must stay equally long. MeetAsync waits
    // for this moment before it lets a fighter walk on.
    _numberEnds = FrameLoop::Current().Now().seconds + static_cast<double>(harm.size()) * SpellVisuals::FrameSeconds;
    _board->Fight->Harm.NoteFloatedDamage(who, dealt);
    CreatureFigure* const figure = Figures().FigureOf(who);
    if (!figure)
        return;
    // The number follows the head and stays at its last place when the figure goes. A `dealt` of
    // -5 floats as 5 in the gain pens, 0 as the miss text.
    _screen->FloatText({
        .Where =
            [figure = Handle(figure), last = Vec3()]() mutable {
                if (figure)
                    last = figure->OverHead(0);
                return last;
            },
        .Text = dealt == 0 ? UiStrings::Get("base:uistring:combat.miss_indicator") : std::to_string(std::abs(dealt)),
        .Pens = dealt > 0   ? harm
                : dealt < 0 ? gain
                            : miss,
    });
}

Task<> BoardDeeds::FallAsync(CombatantPtr who, int rung)
{
    const std::string name = _board->Fight->Fighters.NameOf(*who);
    const auto fall = Order().Take(Fall, "the fall of " + name);
    // While this is held, BoardFigures::Place doesn't move the figure or mark it as gone, however
    // long the turn is in coming.
    const Connection kept = Figures().Keep(*who);
    co_await Order().TurnOf(fall);
    // Looked up only after the wait, in which Place may have given him another figure.
    const Handle<CreatureFigure> figure = Figures().FigureOf(*who);
    if (!figure)
        co_return;
    figure->ShowHit(rung);
    HitReaction::End(*who); // a body gets no colour
    co_await figure->PlayAsync(CreatureAnimationKind::Death);
    if (!figure)
        co_return;
    figure->EndPlay();
    figure->IsDown = who->IsDead(); // the fighter may have risen again
    const bool stays = !who->IsDead() || who->LeavesBody();
    // A figure whose look lacks the picture wanted now goes too, even if the fighter leaves a
    // body.
    if (!stays || !figure->Look->Find(figure->Wanted()))
        Object().In().Destroy(&figure->Object());
}

int BoardDeeds::Deflection(const Dice& rnd)
{
    // If rnd(n) gives 0 to n - 1, this is 1024 to 1791, or about 5.6 to 9.8 degrees to either
    // side.
    const int amount = 1024 + rnd(768);
    return rnd(2) != 0 ? amount : -amount;
}

Task<> BoardDeeds::RunOffAsync(CombatantPtr who)
{
    constexpr int mostSteps = 400, stepsPerCell = 6;
    constexpr float step = 1.5f;
    constexpr double longest = 3; // seconds for which the fight waits
    const double begun = FrameLoop::Current().Now().realSeconds;
    auto escape = Order().Take(Escape, "the flight of " + _board->Fight->Fighters.NameOf(*who));
    const Connection kept = Figures().Keep(*who);
    const Handle<CreatureFigure> figure = Figures().FigureOf(*who);
    if (!figure)
        co_return;
    who->FacingOctant = 4; // away from the party
    figure->Heading = _board->FacingOf(who->FacingOctant);
    const float aside = static_cast<float>(Deflection(EngineRandom().AsDice())) * 360 / 65536;
    // The difference to the next row gives the direction, whichever way the board is turned.
    const Vec3 straight = _board->PlaceOf(who->Cell + BoardStep{0, 1}) - _board->PlaceOf(who->Cell);
    const Vec3 way = Quaternion::Around({0, 1, 0}, aside) * Normalized(straight);
    const Vec3 start = figure->Place();
    const int gait = figure->Look->StepsPerCell(figure->Octant());
    double steps = 0;
    for (int advanced = 0; figure && steps < mostSteps && IsSeen(figure->Object().World().place);) {
        // Keeps the legs in step with the ground. With a gait of 4, the picture advances at step 0
        // and then at 2, 3, 5 and 6: four times for six steps.
        for (; gait * static_cast<int>(steps) / stepsPerCell >= advanced; advanced++)
            figure->Advance();
        co_await NextUpdate(Life());
        // Gives up the place so that the fight goes on, while the figure runs until it is out of
        // sight or has made its 400 steps.
        if (FrameLoop::Current().Now().realSeconds - begun >= longest)
            escape = {};
        steps += FrameLoop::Current().Now().step * GameOptions::ArenaFramesPerSecond();
        if (figure)
            figure->StandAt(start + way * static_cast<float>(steps) * step);
    }
    if (figure)
        Object().In().Destroy(&figure->Object());
}

bool BoardDeeds::IsSeen(Vec3 place) const
{
    // Without a camera nobody is seen, which ends the run in RunOffAsync.
    if (!_viewer)
        return false;
    const Vec3 seen = _viewer->Lens().ToView(place);
    return seen.z > 0 && seen.z < _viewer->Lens().farClip && seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1;
}

Task<> BoardDeeds::PoseAsync(CombatantPtr caster, CombatantPtr foe)
{
    constexpr double longest = 3; // seconds for the gesture that the caster still makes
    CreatureFigure* const striking = caster && foe ? Figures().FigureOf(*caster) : nullptr;
    if (!striking)
        co_return;
    const double start = FrameLoop::Current().Now().realSeconds;
    // The wait also ends when the figure is gone, or after 3 real seconds if the gesture goes on.
    // EndPlay below then cuts it off.
    const auto hasStruck = [figure = Handle(striking), start] {
        return !figure || !figure->IsPlaying() || FrameLoop::Current().Now().realSeconds - start >= longest;
    };
    co_await Until(hasStruck, Life());
    CombatEncounter::FaceToward(*caster, *foe, CombatEncounter::Facing::Octants);
    if (CreatureFigure* const figure = Figures().FigureOf(*caster)) {
        figure->EndPlay();
        figure->Heading = _board->FacingOf(caster->FacingOctant);
        co_await figure->PlayAsync(CreatureAnimationKind::Windup);
    }
}

} // namespace Quillmere
