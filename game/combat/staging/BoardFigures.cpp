#include "game/combat/staging/BoardFigures.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/HitReaction.hpp"
#include "game/combat/staging/BoardWalk.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

static Vec3 PlaceOf(const FightBoard::Fighter& fighter)
{
    return OrvCoordinateConverter::ConvertPosition(static_cast<int>(fighter.Place.first),
                                                   static_cast<int>(fighter.Place.second), 0);
}

auto BoardFigures::Find(const Combatant& who) -> Figure*
{
    const auto found = std::ranges::find(_figures, &who, [](const Figure& figure) { return figure.Who.get(); });
    return found == _figures.end() ? nullptr : &*found;
}

Handle<CreatureFigure> BoardFigures::SpriteOf(const Combatant& who) const
{
    const auto found = std::ranges::find(_figures, &who, [](const Figure& figure) { return figure.Who.get(); });
    return found == _figures.end() ? Handle<CreatureFigure>() : found->Sprite;
}

// ---- After somebody has acted

Task<> BoardFigures::CatchUpAsync()
{
    _isBehind = true;
    if (_isMoving)
        co_return;
    _isMoving = true;
    co_await Finally(
        [&]() -> Task<> {
            while (std::exchange(_isBehind, false)) {
                co_await WalkAsync();
                co_await PlaceAsync();
            }
        },
        [this] { _isMoving = false; });
}

Task<> BoardFigures::WalkAsync()
{
    constexpr float atOnce = 1; // scene units; who has moved by less is just put there
    std::vector<BoardWalk> walks;
    for (const FightBoard::Fighter& fighter : _board->Fighters()) {
        const Figure* const figure = Find(*fighter.Who);
        const Vec3 end = PlaceOf(fighter);
        if (figure && figure->Sprite && Length(end - figure->Sprite->Object().Position()) > atOnce)
            walks.emplace_back(*_board, *fighter.Who, figure->Sprite, end);
    }
    for (Combatant* const who : _board->Fight->State.Encounter.AllCombatants())
        who->Staging.WalkedCells.clear();
    bool isOver = walks.empty();
    for (double seconds = 0; !isOver;) {
        co_await NextUpdate(Life());
        seconds += std::min(FrameLoop::Current().Now().step, SpellVisuals::FrameSeconds);
        isOver = true;
        for (BoardWalk& walk : walks)
            isOver &= !walk.MoveTo(seconds);
    }
}

Task<> BoardFigures::PlaceAsync()
{
    const auto fighters = _board->Fighters();
    for (const FightBoard::Fighter& fighter : fighters) {
        Combatant& who = *fighter.Who;
        if (who.IsDead()) {
            who.Staging.DeathShown = true;
            who.Staging.RunOffPending = false;
        }
        if (who.IsDead() && who.Death != DeathOutcome::LeavesCorpse)
            continue;
        if (!Find(who)) {
            const auto sprite = co_await _sprites->AddAsync({.Name = fmt::format("Fighter {}", fighter.Identity.Slot),
                                                             .Creature = fighter.Creature,
                                                             .Place = PlaceOf(fighter),
                                                             .Heading = fighter.Facing,
                                                             .IsDown = fighter.IsDown},
                                                            &Object());
            Life().ThrowIfCancelled();
            _figures.push_back({.Who = fighter.Who, .Sprite = sprite});
        }
        Figure& figure = *Find(who);
        if (!figure.Sprite)
            continue;
        figure.Sprite->Object().SetPosition(PlaceOf(fighter));
        figure.Sprite->Heading = fighter.Facing;
        figure.Sprite->IsDown = fighter.IsDown;
        ShowHit(figure);
    }
    std::erase_if(_figures, [&](const Figure& figure) {
        const bool stays = std::ranges::any_of(fighters, [&](const FightBoard::Fighter& fighter) {
            return fighter.Who == figure.Who &&
                   (!fighter.Who->IsDead() || fighter.Who->Death == DeathOutcome::LeavesCorpse);
        });
        if (!stays && figure.Sprite)
            Object().In().Destroy(&figure.Sprite->Object());
        return !stays;
    });
}

// ---- Each frame

void BoardFigures::ShowHit(Figure& figure) const
{
    const CombatantStaging& staging = figure.Who->Staging;
    const int rung = staging.HitReactionTimer > 0 ? staging.HitReactionRemap : 0;
    if (std::exchange(figure.Sprite->HitRung, rung) != rung)
        figure.HitAt = FrameLoop::Current().Now().seconds;
}

void BoardFigures::EndHits()
{
    const double recoil = 2 / GameOptions::ArenaFramesPerSecond();
    for (Figure& figure : _figures) {
        if (!figure.Sprite || figure.Sprite->HitRung == 0 || FrameLoop::Current().Now().seconds - figure.HitAt < recoil)
            continue;
        figure.Sprite->HitRung = 0;
        HitReaction::End(*figure.Who);
    }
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
    if (++figure.Ticks % figure.FrameTicks != 0)
        return;
    sprite.Advance();
    figure.Ticks = 1;
    figure.FrameTicks = ticks(false);
}

/// The fight waits for them: if that never ended, nobody would know why.
void BoardFigures::NoteHangs()
{
    constexpr double tooLong = 30;
    const double before = _movingFor;
    _movingFor = _isMoving ? before + FrameLoop::Current().Now().step : 0;
    if (before < tooLong && _movingFor >= tooLong)
        Logger("Arena").LogWarning("The fighters have been moving for {Seconds} seconds.", tooLong);
}

void BoardFigures::Update()
{
    NoteHangs();
    if (!_isMoving)
        EndHits();
    for (const FightBoard::Fighter& fighter : _board->Fighters()) {
        if (const Figure* const figure = Find(*fighter.Who); figure && figure->Sprite)
            figure->Sprite->Heading = fighter.Facing;
    }
    _ticks += FrameLoop::Current().Now().step * GameOptions::ArenaFramesPerSecond();
    for (; _ticks >= 1; _ticks--) {
        for (Figure& figure : _figures) {
            if (figure.Sprite && !figure.Who->IsDead())
                Breathe(figure);
        }
    }
}

} // namespace Quillmere
