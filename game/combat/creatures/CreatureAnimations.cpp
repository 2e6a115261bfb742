/*
 * Keeps one set of animation rules for the whole process. Load fetches a set, Validated repairs it
 * against the shipped one, and Rules hands out the result, or the shipped set as long as nothing
 * is loaded. The sets are shared and constant, so a caller may hold one while Forget drops it
 * here.
 */
#include "game/combat/creatures/CreatureAnimations.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {

struct State {
    std::shared_ptr<const CreatureAnimationRules> shipped =
        std::make_shared<CreatureAnimationRules>(CreatureAnimationRules::CreateShipped());
    std::shared_ptr<const CreatureAnimationRules> loaded;
};
constinit ProcessWide<State> _state;

void Warn(CreatureAnimationKind animation, std::string_view field, std::string_view why)
{
    Logger("CreatureAnimations")
        .LogWarning("Creature animation rules: {Animation}.{Field} reset to the shipped value; {Why}.",
                    ToText(animation), field, why);
}

CreatureAnimationRules Validated(CreatureAnimationRules rules)
{
    for (const auto& [animation, shipped] : _state->shipped->Animations) {
        // Puts in the shipped rule where none was served. A rule that was there stays as it is and
        // is checked below.
        const auto [place, isMissing] = rules.Animations.try_emplace(animation, shipped);
        if (isMissing) {
            Warn(animation, "the whole animation", "it is missing");
            continue;
        }
        AnimationRule& served = place->second;
        // The shipped slot is written in any case; the old value that exchange returns merely
        // decides whether to warn.
        if (std::exchange(served.Slot, shipped.Slot) != shipped.Slot)
            Warn(animation, "Slot", "a mod may change only the timing");
        if (!served.Duration.IsValid()) {
            Warn(animation, "Duration",
                 "it must be a number of ms of at least 1, or {Min, Max} of at least 1 with Min <= Max and an optional "
                 "First");
            served.Duration = shipped.Duration;
        }
    }
    return rules;
}

} // namespace

std::shared_ptr<const CreatureAnimationRules> CreatureAnimations::Rules()
{
    return _state->loaded ? _state->loaded : _state->shipped;
}

void CreatureAnimations::Load(IResourceProviderService& resources)
{
    constexpr std::string_view id = CreatureAnimationRules::ResourceId;
    if (_state->loaded)
        return;
    // Stays the reason when the provider returns null without throwing; an Error replaces it with
    // its own text.
    std::string reason = "nothing was served";
    std::shared_ptr<const CreatureAnimationRules> served;
    try {
        served = resources.Load<const CreatureAnimationRules>(std::string(id));
    } catch (const Error& error) {
        reason = error.what();
    }
    if (!served) {
        Logger("CreatureAnimations").LogWarning("{Id} did not load ({Reason}); using the shipped rules.", id, reason);
        served = _state->shipped;
    }
    // Set after a failure, too, so later calls neither try nor warn again until Forget.
    _state->loaded = std::make_shared<CreatureAnimationRules>(Validated(*served));
}

void CreatureAnimations::Forget()
{
    _state->loaded = nullptr;
}

} // namespace Quillmere
