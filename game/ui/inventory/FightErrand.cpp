/*
 * Decides what using an item means in a fight: it is picked and the pack closes, it is refused
 * with a message, or the errand leaves it alone.
 */
#include "game/ui/inventory/FightErrand.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/rules/CombatItemUse.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

bool FightErrand::TakesUse(PackView& pack, const RuntimeItemPtr& item)
{
    const CombatItemPick pick = CombatItemPick::Of({.ObjectType = pack.KindOf(*item).ObjectType,
                                                    .ObjectId = item->ObjectId,
                                                    .IsEquipped = item->Has(ItemFlags::Equipped),
                                                    .Charges = item->Variable},
                                                   Fight()->Underground, pack.Session().Progress.Chapter);
    // Object 0 means no pick. A refusal counts as taken too, so false is left for items with
    // neither answer. The messages run on after this returns true.
    if (pick.ObjectId != 0)
        Forget(PickAsync(pack, item));
    else if (pick.RefusedRecord)
        Forget(RefuseAsync(pack, *pick.RefusedRecord, item->ObjectId));
    else
        return false;
    return true;
}

Task<> FightErrand::PickAsync(PackView& pack, RuntimeItemPtr item)
{
    constexpr int used = 1800002;
    co_await pack.Messages().SayAsync(used, item->ObjectId);
    if (const ObjectInfo& kind = pack.KindOf(*item); kind.SoundId != 0)
        pack.Tools().Old.Sound->Cue(kind.SoundId, kind.SoundRepeat);
    // Set before the pack closes, so that the number is there for whoever waited for the screen.
    Picked = item->ObjectId;
    pack.Close();
}

Task<> FightErrand::RefuseAsync(PackView& pack, int why, int object)
{
    // Record 0 has no reason to tell, so the player hears only the general refusal.
    if (why != 0)
        co_await pack.Messages().SayAsync(why);
    co_await pack.Messages().SayAsync(SharedDialogs::NoUse, object);
}

} // namespace Quillmere
