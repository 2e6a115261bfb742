/*
 * Effects whose fighters still have to walk are held in `_ahead` until Continue; others go
 * straight to Play. Play takes a place in Telling and appends the effect to `_waiting`, which a
 * single running PlayAllAsync empties from the front. PlayAsync shows one effect and can also be
 * called directly, past the queue.
 */
#include "game/combat/staging/effects/EffectQueue.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/effects/WorldFlash.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Null when an effect is only heard.
static const SpellEffects::Kind* KindOf(const SpellVisual& visual, const CombatantPtr& to)
{
    // Without a target or cells there is nowhere to show it, whatever its kind.
    return to || !visual.Cells.empty() ? SpellEffects::Find(visual.Kind) : nullptr;
}

void EffectQueue::Enqueue(SpellVisual visual, CombatantPtr from, CombatantPtr to)
{
    const SpellEffects::Kind* const kind = KindOf(visual, to);
    if (!kind && visual.Sound == 0)
        return;
    const auto walks = [this](const CombatantPtr& who) { // a spell that pushes him leaves no walked cells
        return who && who->Staging.WalkedCells.size() > 1 && _stage->Figures->HasToWalk(*who);
    };
    // An effect that moves a fighter is never held back for walks.
    const bool waits = !(kind && kind->Moves) && (walks(from) || walks(to));
    // The target's cell is noted now, because he may stand elsewhere when the effect begins.
    Waiting effect{{}, std::move(visual), from, to, to ? to->Cell : BoardCell()};
    if (waits)
        _ahead.push_back(std::move(effect));
    else
        Play(std::move(effect));
}

void EffectQueue::Continue()
{
    // Empties the list first, so effects held back from now on wait for the next call.
    for (Waiting& effect : std::exchange(_ahead, {}))
        Play(std::move(effect));
}

void EffectQueue::Play(Waiting effect)
{
    const SpellEffects::Kind* const kind = KindOf(effect.Visual, effect.To);
    effect.Place = Object().Find<Telling>()->Take(kind && kind->Moves ? Telling::Beat::Push : Telling::Beat::Effect,
                                                  fmt::format("the effect {}", ToText(effect.Visual.Kind)));
    _waiting.push_back(std::move(effect));
    // A running loop finds the new entry by itself; a second one would play effects side by side.
    if (!std::exchange(_isPlaying, true))
        Forget(PlayAllAsync(), Logger("Arena"));
}

Task<> EffectQueue::PlayAllAsync()
{
    const auto playAll = [this]() -> Task<> {
        while (!_waiting.empty()) {
            // Appending to a deque leaves this reference valid. The entry is removed only after
            // playing, so its place holds back later beats until then.
            const Waiting& next = _waiting.front();
            co_await NextUpdate(Life());
            co_await Object().Find<Telling>()->TurnOf(next.Place);
            co_await PlayAsync(next.Visual, next.From, next.To, next.Struck);
            _waiting.pop_front();
        }
    };
    // The flag is reset even when the loop is cancelled, or no later effect would start it again.
    co_await Finally(playAll, [this] { _isPlaying = false; });
}

Task<> EffectQueue::PlayAsync(SpellVisual visual, CombatantPtr from, CombatantPtr to, BoardCell struck)
{
    const SpellEffects::Kind* const kind = KindOf(visual, to);
    if (visual.Sound != 0)
        _stage->Sounds->Cue(visual.Sound);
    if (!kind)
        co_return;
    if (to)
        _stage->Board->Fight->Cues.PlayImpact(*to);
    SceneObject& root = Object().In().Create(fmt::format("{}", ToText(visual.Kind)), &Object());
    const auto effect =
        std::make_shared<SpellEffect>(_stage, &root, std::move(visual), std::move(from), std::move(to), struck);
    const Task<> run = kind->Play(effect);
    // Waits for the end without looking at the outcome, so that End runs after a failure too.
    // Result then throws what went wrong, which is logged, and the queue goes on.
    co_await run.Ended();
    effect->End();
    try {
        run.Result();
    } catch (const Errors::Cancelled&) { // the fight was left
    } catch (const std::exception& error) {
        Logger("SpellVfx").LogWarning("SpellVfx: {0} failed: {1}", effect->Visual.Kind, error.what());
    }
    // Passes on the cancellation swallowed above if this component's own life is over.
    Life().ThrowIfCancelled();
}

void EffectQueue::OnDestroy()
{
    // Destroying the entries also frees their places in Telling.
    _ahead.clear();
    _waiting.clear();
    WorldFlash::End();
}

} // namespace Quillmere
