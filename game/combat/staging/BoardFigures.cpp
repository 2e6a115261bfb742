/*
 * Keeps the fighters' figures and brings them to where the fight has them by now. CatchUpAsync
 * runs rounds of WalkAsync, which moves the walkers by one clock and halts it while BoardDeeds
 * shows what befell one of them; then Place settles the figures and Show tells what is left. Keep
 * lends a figure to a task, and until that ends HasToWalk is false for it and Place doesn't move
 * it. Update runs beside all this, turning figures, letting idle ones breathe and removing those
 * who are gone.
 */
#include "game/combat/staging/BoardFigures.hpp"

#include "engine/base/Random.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/board/BoardPiece.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardDeeds.hpp"
#include "game/combat/staging/BoardThings.hpp"
#include "game/combat/staging/BoardWalk.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

static Vec3 PlaceOf(const FightBoard::Fighter& fighter)
{
    return OrvCoordinateConverter::ConvertPosition(static_cast<int>(fighter.Place.first),
                                                   static_cast<int>(fighter.Place.second), 0);
}

auto* BoardFigures::Find(auto& figures, const Combatant& who)
{
    const auto found = std::ranges::find(figures, &who, [](const Figure& figure) { return figure.Who.get(); });
    return found == figures.end() ? nullptr : &*found;
}

CreatureFigure* BoardFigures::FigureOf(const Combatant& who) const
{
    const Figure* const figure = Find(_figures, who);
    return figure ? figure->Sprite.Get() : nullptr;
}

float BoardFigures::HeightOf(const Combatant& who) const
{
    const Figure* const figure = Find(_figures, who);
    return figure ? figure->Height : 0;
}

static bool IsApart(Vec3 from, Vec3 to)
{
    constexpr float atOnce = 1; // scene units; a fighter who has moved by less is just put there
    return Length(to - from) > atOnce;
}

bool BoardFigures::HasToWalk(const Combatant& who) const
{
    const CreatureFigure* const figure = FigureOf(who);
    // A kept figure is in the hands of a task such as a fall or an escape, and mustn't be sent
    // walking.
    return figure && !_kept->contains(&who) && IsApart(figure->Place(), _board->PlaceOf(who.Cell));
}

Connection BoardFigures::Keep(const Combatant& who)
{
    _kept->insert(&who);
    // Takes out one entry and not all with this key. The lambda holds the set itself instead of
    // `this`, so it doesn't reach into the component when the connection ends.
    return GiveBack([kept = _kept, who = &who] { kept->erase(kept->find(who)); });
}

Task<> BoardFigures::CatchUpAsync()
{
    // Set before the test, so a walk under way makes another round for this call, which itself
    // returns without waiting for the figures.
    _isBehind = true;
    if (_isMoving)
        co_return;
    Telling& telling = *Object().Find<Telling>();
    const auto drawing = telling.Take(Telling::Beat::Board, "the fighters take their places");
    co_await Meanwhile(_isMoving, [&]() -> Task<> {
        while (std::exchange(_isBehind, false)) {
            // Those who needn't walk strike before the others set out.
            Object().Find<BoardDeeds>()->Act();
            co_await telling.TurnOf(drawing);
            co_await WalkAsync();
        }
    });
}

/// Whoever is hit on his way stops there until one has seen it.
Task<> BoardFigures::WalkAsync()
{
    const auto walk = Object().Find<Telling>()->Take(Telling::Beat::Walk, "somebody walks");
    const auto isOnHisWay = [this](const FightBoard::Fighter& fighter) {
        return HasToWalk(*fighter.Who) || !fighter.Who->Staging.Stops.empty();
    };
    // With nobody to move there is no wait, but Place and Show below still run.
    if (std::ranges::any_of(_board->Fighters(), isOnHisWay))
        co_await Object().Find<Telling>()->TurnOf(walk);

    struct Stop {
        double Seconds = 0;
        CombatantPtr Who;
        CombatantStaging::Stop Met;
    };
    struct Push {
        BoardCell From;
        BoardStep By;
        double Seconds = 0;
    };
    std::vector<BoardWalk> walks;
    std::vector<Stop> stops;
    std::vector<Push> pushes; // of what stands before somebody's first step
    for (const FightBoard::Fighter& fighter : _board->Fighters()) {
        CombatantStaging& staging = fighter.Who->Staging;
        const Figure* const figure = Find(_figures, *fighter.Who);
        const Vec3 end = PlaceOf(fighter);
        const bool walksNow = figure && figure->Sprite && IsApart(figure->Sprite->Place(), end);
        if (walksNow)
            walks.emplace_back(*_board, *fighter.Who, figure->Sprite, end);
        // The first step pushes what stands in its way: from (2, 3) to (2, 4) that is by (0, 1),
        // in the time of one step.
        if (const auto& way = staging.WalkedCells; walksNow && way.size() > 1)
            pushes.push_back({way[1], way[1] - way[0], walks.back().SecondsFor(1)});
        // A stop of someone who isn't walking has time 0 and is met before anybody moves.
        for (CombatantStaging::Stop& met : std::exchange(staging.Stops, {}))
            stops.push_back({walksNow ? walks.back().SecondsFor(met.Steps) : 0, fighter.Who, std::move(met)});
    }
    for (Combatant* const who : _board->Fight->State.Encounter.AllCombatants())
        who->Staging.WalkedCells.clear();
    std::ranges::stable_sort(stops, {}, &Stop::Seconds);

    double seconds = 0;
    const auto walkTo = [&](double end) -> Task<> {
        // Moves the walkers to the same moment. A slow frame counts as no more than FrameSeconds,
        // so nobody leaps ahead. Between calls the clock stands, and the others wait while one is
        // met. With an infinite `end`, the loop is over when no walk has anything left.
        for (bool isOver = walks.empty(); !isOver && seconds < end;) {
            co_await NextUpdate(Life());
            seconds = std::min(end, seconds + std::min(FrameLoop::Current().Now().step, SpellVisuals::FrameSeconds));
            isOver = true;
            // `&=` moves each walk, even after one that is still under way; && would skip the
            // rest.
            for (BoardWalk& each : walks)
                isOver &= !each.MoveTo(seconds);
            for (const Push& each : pushes)
                Object().Find<BoardThings>()->Push(each.From, each.By, std::min(seconds / each.Seconds, 1.0));
        }
    };
    for (Stop& stop : stops) {
        co_await walkTo(stop.Seconds);
        co_await Object().Find<BoardDeeds>()->MeetAsync(stop.Who, std::move(stop.Met));
    }
    co_await walkTo(std::numeric_limits<double>::infinity());
    // Place comes first: Show needs the figures at their ends, and it clears RunOffPending, which
    // Place still reads.
    Place();
    Object().Find<BoardDeeds>()->Show();
}

void BoardFigures::Place()
{
    const auto fighters = _board->Fighters();
    for (const FightBoard::Fighter& fighter : fighters) {
        const Combatant& who = *fighter.Who;
        // A fighter whose death hasn't been shown stays on his feet here, until FallAsync lays him
        // down.
        const bool isDown = fighter.IsDown && who.Staging.DeathShown;
        if (!Find(_figures, who))
            _figures.push_back({.Who = fighter.Who});
        // Searched anew, as push_back may have moved the entries.
        Figure& figure = *Find(_figures, who);
        if (figure.Creature != fighter.Creature) {
            const auto sprite = _sprites->Add({.Name = fmt::format("Fighter {}", fighter.Identity.Slot),
                                               .Creature = fighter.Creature,
                                               .Place = PlaceOf(fighter),
                                               .Heading = fighter.Facing,
                                               .IsDown = isDown},
                                              Object());
            if (figure.Sprite)
                Object().In().Destroy(&figure.Sprite->Object());
            // Noted even when Add gave no sprite, so the next Place doesn't try the same creature
            // again.
            figure.Creature = fighter.Creature;
            figure.Sprite = sprite;
            figure.Height = sprite ? sprite->Height() : 0;
            if (sprite)
                sprite->Object().Add<BoardPiece>().isFoe = _board->Fight->State.Encounter.IndexOf(who).has_value();
        }
        if (!figure.Sprite || _kept->contains(&who))
            continue;
        figure.Sprite->StandAt(PlaceOf(fighter));
        figure.Sprite->Sink(0);
        figure.Sprite->Heading = fighter.Facing;
        figure.Sprite->IsDown = isDown;
        if (!figure.Sprite->IsPlaying())
            figure.Sprite->EndPlay();
        // Asks the fight and not isDown, so a dead fighter can't be clicked even before his fall
        // is shown.
        figure.Sprite->Object().Find<ClickBox>()->enabled = !who.IsDead();
    }
    for (Figure& figure : _figures) {
        const bool stays = _kept->contains(figure.Who.get()) || figure.Who->Staging.RunOffPending ||
                           std::ranges::find(fighters, figure.Who, &FightBoard::Fighter::Who) != fighters.end();
        // A fighter who is back before Dismiss has removed him gives up his place among the falls.
        if (stays)
            figure.Leaves.reset();
        else if (!figure.Leaves)
            figure.Leaves = Object().Find<Telling>()->Take(Telling::Beat::Fall, "somebody is gone");
    }
    Logger("Arena").LogInformation("Arena: {Placed} combatants placed, {Drawn} drawn.", fighters.size(),
                                   std::ranges::count_if(fighters, [&](const FightBoard::Fighter& fighter) {
                                       return FigureOf(*fighter.Who) != nullptr;
                                   }));
}

void BoardFigures::Breathe(Figure& figure) const
{
    CreatureFigure& sprite = *figure.Sprite;
    const auto ticks = [&](bool isFirst) {
        const auto roll = static_cast<std::uint32_t>(EngineRandom().Next(std::numeric_limits<int>::max()));
        return sprite.Look->IdleTicks(sprite.Gait, sprite.Octant(), roll, isFirst);
    };
    if (figure.FrameTicks == 0)
        figure.FrameTicks = ticks(true);
    // After an advance Ticks goes on from 1, so with FrameTicks 5 the next one comes at the fourth
    // call: 2, 3, 4, 5.
    if (++figure.Ticks % figure.FrameTicks != 0)
        return;
    sprite.Advance();
    figure.Ticks = 1;
    figure.FrameTicks = ticks(false);
}

/// Fighters who are gone stay in sight until the spell that took them is over.
void BoardFigures::Dismiss()
{
    if (Object().Find<Telling>()->HasDeeds())
        return;
    std::erase_if(_figures, [this](const Figure& figure) {
        if (figure.Leaves && figure.Sprite)
            Object().In().Destroy(&figure.Sprite->Object());
        // Erasing the entry also gives back its place in Telling.
        return figure.Leaves.has_value();
    });
}

void BoardFigures::Update()
{
    Dismiss();
    for (Figure& figure : _figures) {
        if (figure.Sprite && !_isMoving) // nobody turns to a fighter who is still on his way
            figure.Sprite->Heading = _board->FacingOf(figure.Who->FacingOctant);
    }
    // Fractions carry over. At 10 arena frames a second, an update of 0.25 seconds adds 2.5: two
    // ticks run now and 0.5 stays for later.
    _ticks += FrameLoop::Current().Now().step * GameOptions::ArenaFramesPerSecond();
    for (; _ticks >= 1; _ticks--) {
        for (Figure& figure : _figures) {
            const bool isIdle = figure.Sprite && figure.Sprite->Wanted().Kind == CreatureAnimationKind::Idle;
            if (isIdle && !figure.Who->IsDead())
                Breathe(figure);
        }
    }
}

} // namespace Quillmere
