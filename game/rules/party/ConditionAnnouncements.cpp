/*
 * Collects the illness flags of the party's members into one announcement for each condition. The
 * conditions form the outer loop, so members with the same illness share one entry.
 */
#include "game/rules/party/ConditionAnnouncements.hpp"

namespace Quillmere::ConditionAnnouncements {

std::optional<int> DialogFor(ActorCondition condition)
{
    switch (condition) {
    case ActorCondition::Sick:
        return 246;
    case ActorCondition::Plagued:
        return 326;
    case ActorCondition::Poisoned:
        return 247;
    case ActorCondition::Starving:
        return 63;
    case ActorCondition::NearDeath:
        return 65;
    default:
        return {};
    }
}

std::vector<Announcement> Drain(std::span<const std::uint8_t> activeParty, const std::function<bool(int key)>& isSet,
                                const std::function<void(int key)>& clear)
{
    std::vector<Announcement> all;
    for (const ActorCondition condition : AllActorConditions) {
        Announcement one;
        for (const int character : activeParty) {
            const int flag = FlagFor(character, condition);
            if (!isSet(flag))
                continue;
            // Cleared before the dialogue is looked up, so flags of Drunk and Healing, which have
            // none, don't linger. The first member found stays first and each later one replaces
            // the second: members 0, 2 and 4 give 0, 4 and a count of 3.
            clear(flag);
            (one.Count++ == 0 ? one.FirstActor : one.SecondActor) = character;
        }
        const std::optional<int> dialog = DialogFor(condition);
        if (one.Count == 0 || !dialog)
            continue;
        one.DialogId = *dialog;
        all.push_back(one);
    }
    return all;
}

} // namespace Quillmere::ConditionAnnouncements
