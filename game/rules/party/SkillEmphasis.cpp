/*
 * Turns a character's skill marks, read from story variables, into a growth bonus that the marked
 * skills share.
 */
#include "game/rules/party/SkillEmphasis.hpp"

#include "game/records/saves/SaveGameActorData.hpp"

namespace Quillmere::SkillEmphasis {

int EmphasisedCount(const ReadGlobal& flagValue, int actorNumber)
{
    int count = 0;
    for (int attribute = 0; attribute < ActorAttributeValues::Count; attribute++)
        count += IsEmphasised(flagValue(FlagFor(actorNumber, attribute)));
    return count;
}

int TrainRate(int emphasisedCount)
{
    // One mark gives 26, two give 13 each and three give 8, as the division rounds down.
    return emphasisedCount == 0 ? 0 : RateNumerator / emphasisedCount;
}

int BonusFor(const ReadGlobal& flagValue, int actorNumber, ActorAttribute attribute, bool isPartyMember)
{
    // The empty function is ruled out first, because calling it would throw.
    if (!flagValue || !isPartyMember || !IsEmphasised(flagValue(FlagFor(actorNumber, static_cast<int>(attribute)))))
        return 0;
    return TrainRate(EmphasisedCount(flagValue, actorNumber));
}

} // namespace Quillmere::SkillEmphasis
