#include "game/combat/staging/effects/EffectQueue.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/effects/WorldFlash.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

void EffectQueue::Enqueue(SpellVisual visual, CombatantPtr from, CombatantPtr to)
{
    const SpellEffects::Kind* const kind =
        to || !visual.Cells.empty() ? SpellEffects::Find(visual.Kind) : nullptr; // null: it is only heard
    if (!kind && visual.Sound == 0)
        return;
    Waiting effect{{}, kind, std::move(visual), from, to, to ? to->Cell : BoardCell()};
    for (const CombatantPtr& who : {to, from}) {
        const bool hasWalked = who && who->Staging.WalkedCells.size() > 1; // and wasn't moved by a spell
        if (hasWalked && !(kind && kind->Moves) && _stage->Figures->HasToWalk(*who)) {
            _ahead.push_back({who, who->Cell, std::move(effect)});
            return;
        }
    }
    Play(std::move(effect));
}

void EffectQueue::Continue()
{
    for (Ahead& each : std::exchange(_ahead, {})) {
        if (_stage->Figures->HasToWalk(*each.Walker, each.Cell))
            _ahead.push_back(std::move(each));
        else
            Play(std::move(each.Effect));
    }
}

void EffectQueue::Play(Waiting effect)
{
    effect.Place =
        Object().Find<Telling>()->Take(effect.Kind && effect.Kind->Moves ? Telling::Beat::Push : Telling::Beat::Effect,
                                       fmt::format("the effect {}", ToText(effect.Visual.Kind)));
    _waiting.push_back(std::move(effect));
    if (!std::exchange(_isPlaying, true))
        Forget(PlayAllAsync(), Logger("Arena"));
}

Task<> EffectQueue::PlayAllAsync()
{
    const auto playAll = [this]() -> Task<> {
        while (!_waiting.empty()) {
            const Waiting& next = _waiting.front();
            co_await NextUpdate(Life());
            co_await Object().Find<Telling>()->TurnOf(next.Place);
            if (next.Visual.Sound != 0)
                _stage->Sounds->Cue(next.Visual.Sound);
            if (next.Kind && next.To)
                _stage->Board->Fight->Cues.PlayImpact(*next.To);
            if (next.Kind) {
                SceneObject& root = Object().In().Create(fmt::format("{}", ToText(next.Visual.Kind)), &Object());
                co_await PlayAsync(next.Kind->Play, std::make_shared<SpellEffect>(_stage, &root, next.Visual, next.From,
                                                                                  next.To, next.Struck));
            }
            Life().ThrowIfCancelled();
            _waiting.pop_front();
        }
    };
    co_await Finally(playAll, [this] { _isPlaying = false; });
}

Task<> EffectQueue::PlayAsync(SpellEffects::Flow play, std::shared_ptr<SpellEffect> effect) const
{
    const Task<> run = play(effect);
    co_await run.Ended();
    effect->End();
    try {
        run.Result();
    } catch (const Errors::Cancelled&) { // the fight was left
    } catch (const std::exception& error) {
        Logger("SpellVfx").LogWarning("SpellVfx: {0} failed: {1}", effect->Visual.Kind, error.what());
    }
}

void EffectQueue::OnDestroy()
{
    _ahead.clear();
    _waiting.clear();
    WorldFlash::End();
}

} // namespace Quillmere
