/*
 * Answers clicks on graves, either with words or by digging. AnswerAsync sorts out graves that
 * only speak and asks before it digs; DigAsync then checks for a shovel, fires the grave's
 * trigger, uses up a shovel and shows what was found. That order matters, because a dig that is
 * stopped early must not cost a shovel.
 */
#include "game/world/triggers/objects/GraveHandler.hpp"

#include "game/core/session/SessionContainers.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/saves/SaveGameContainerEncounterData.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/model/rules/ObjectClicks.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

Task<> GraveHandler::AnswerAsync(ClickedObject grave, bool isPrimary)
{
    // This also catches a grave without a record, whose message reads as 0. It applies to both
    // kinds of click.
    if (grave.Message() == 0) {
        co_await Say(SharedDialogs::NothingThere);
        co_return;
    }
    const bool isDiggable = GraveDigging::IsDiggable(grave.Flags());
    // A grave that sets something off answers only when the party stands on its tile. Elsewhere
    // the click passes without sound or words.
    if (isDiggable && grave.HasTrigger() && !IsOnPartysTile(grave))
        co_return;
    PlayClick();
    if (!isPrimary)
        co_await Say(GraveDigging::ExamineDialog);
    else if (!isDiggable)
        co_await Say(grave.Message());
    else if (co_await Ask(grave.Message()))
        co_await DigAsync(grave);
}

Task<> GraveHandler::DigAsync(ClickedObject grave)
{
    const auto packs = _session->Containers.ActivePartyPacks();
    if (!InventoryQuery::AnyHolds(packs, GraveDigging::ShovelObjectId)) {
        co_await Say(GraveDigging::NoShovelDialog);
        co_return;
    }
    if (grave.HasTrigger()) {
        const TrapDispatch answer = _triggers->FireTrapEncounterAt(grave.Story()->HotspotX, grave.Story()->HotspotY);
        if (answer == TrapDispatch::NoTrap)
            co_await Say(SharedDialogs::NothingThere);
        // Anything but Proceed ends the dig here, with the shovel still in the pack.
        if (answer != TrapDispatch::Proceed)
            co_return;
    }
    InventoryConsume::TryConsumeOne(packs, GraveDigging::ShovelObjectId, *_session->Containers.ObjectInfo());
    const GraveDigging::Contents contents = GraveDigging::OutcomeFor(grave.Flags());
    // Only Loot opens a container. Other contents are told in a dialogue, and the shovel is spent
    // on them as well.
    if (contents != GraveDigging::Contents::Loot)
        co_await Say(GraveDigging::DialogFor(contents));
    else if (const RuntimeContainerPtr goods = GoodsOf(grave))
        co_await _packs->OpenContainerAsync({.Container = goods, .Kind = WorldEntityType::Grave});
}

} // namespace Quillmere
