/*
 * Carries out the side effects of a chapter change on the party. BeforeChapterData records the
 * gold and runs the timers down while the old chapter's values still stand. AfterChapterData then
 * lets Change move goods as the chapter's arm says, settles the gold, sets story flags and heals.
 * Goods go between containers as fresh item objects, so a change to one copy doesn't show in the
 * other.
 */
#include "game/core/session/ChapterBelongings.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

namespace {

// Character numbers
constexpr int Harwin = 0, Belgar = 1, Tamlin = 2;

/// Replaces the goods in `to`; `from` keeps its own. Copies of worn things stay worn only with `keepsWorn`.
void CopyGoods(const RuntimeContainerPtr& from, const RuntimeContainerPtr& to, bool keepsWorn = false)
{
    if (!from || !to)
        return;
    std::vector<RuntimeItemPtr> goods;
    for (const RuntimeItemPtr& item : from->Items) {
        // Goods past the target's capacity are dropped in pack order: with room for 8, the ninth
        // and later ones aren't copied.
        if (std::cmp_greater_equal(goods.size(), to->Capacity))
            break; // a save keeps no more
        goods.push_back(std::make_shared<RuntimeItem>(*item));
        goods.back()->Clear(ItemFlags::Lit); // the timer belongs to the original torch
        if (!keepsWorn)
            goods.back()->Clear(ItemFlags::Equipped);
    }
    to->Items = std::move(goods);
    to->Changed();
}

/// Moves the goods into `store` and leaves a torch. What the store has no room for stays in the pack.
void LoseAllButATorch(const RuntimeContainerPtr& pack, const RuntimeContainerPtr& store, bool isLit)
{
    constexpr int condition = 6;
    if (!pack)
        return;
    CopyGoods(pack, store);
    auto& goods = pack->Items;
    // The store now has copies of the first goods of the pack, so just as many leave the front.
    // With 10 goods and room for 8, 2 stay behind the torch. Without a store nothing is erased.
    goods.erase(goods.begin(), goods.begin() + (store ? std::ssize(store->Items) : 0));
    goods.insert(goods.begin(), std::make_shared<RuntimeItem>(
                                    RuntimeItem{ItemIds::Torch, condition, isLit ? ItemFlags::Lit : ItemFlags()}));
    pack->Changed();
}

void LoseAllButLight(GameSession& session)
{
    constexpr int cell = 12, torchTime = 10800;
    SessionContainers& goods = session.Containers;
    LoseAllButATorch(goods.GetActorInventory(Tamlin), goods.GetRuntimeContainerAt(cell, 694800, 700800), false);
    LoseAllButATorch(goods.GetActorInventory(Belgar), goods.GetRuntimeContainerAt(cell, 698400, 696800), true);
    // 10800 ticks of two seconds are six hours. Only Belgar's torch is lit, so one timer is
    // enough.
    session.Clock.ScheduleTimer(TimerType::Light, 0, torchTime, TimerFlag::Accumulate);
    session.Progress.PartyGold = 0;
}

void Change(GameSession& session, ChapterSetupArm arm)
{
    constexpr int stores = 0, towns = 15;
    SessionContainers& goods = session.Containers;
    switch (arm) {
    case ChapterSetupArm::HarwinInventoryToZone15:
        CopyGoods(goods.GetActorInventory(Harwin), goods.GetRuntimeContainerAt(towns, 2, 2));
        break;
    case ChapterSetupArm::TamlinAndBelgarInventoryToZone12:
        LoseAllButLight(session);
        break;
    case ChapterSetupArm::ZoneZeroContainerIntoHarwinsPack:
        // CopyGoods replaces what the target holds, so an empty store would empty the pack.
        if (const auto store = goods.GetRuntimeContainerAt(stores, 10, 0); store && !store->Items.empty())
            CopyGoods(store, goods.GetActorInventory(Harwin), true); // else he keeps what he has
        break;
    case ChapterSetupArm::TwoZoneZeroContainersToZone15:
        CopyGoods(goods.GetRuntimeContainerAt(stores, 20, 1), goods.GetRuntimeContainerAt(towns, 60, 3));
        CopyGoods(goods.GetRuntimeContainerAt(stores, 30, 1), goods.GetRuntimeContainerAt(towns, 64, 3));
        session.Story.SetGlobalFlag(6489, false);
        session.Story.SetGlobalFlag(6490, false);
        break;
    case ChapterSetupArm::Default:
    case ChapterSetupArm::ReadFromTempGam:
        break;
    }
}

} // namespace

void ChapterBelongings::BeforeChapterData(GameSession& session, int chapter)
{
    // 80 rounds take 2,400,000 ticks, about 55 days, off each timer. The time of day stays as it
    // is, but flag timers that end here still change their flags.
    constexpr int rounds = 80, ticks = 30000;
    session.FinishingGold.RecordStartOf(chapter, session.Progress.PartyGold);
    for (int i = 0; i < rounds; i++)
        session.Clock.TickTimersOnly(ticks);
}

void ChapterBelongings::AfterChapterData(GameSession& session, int chapter)
{
    // Goes before the purse is settled, because an arm may set the gold to 0 and PurseAfterRestore
    // has to start from that amount.
    Change(session, ChapterTransition::ArmFor(chapter));
    session.Progress.PartyGold = session.FinishingGold.PurseAfterRestore(chapter, session.Progress.PartyGold);
    if (chapter == 7)
        session.Story.SetGlobalFlag(6833, true);
    if (chapter == 3)
        session.Story.SetGlobalFlag(8124, false);
    session.Party.HealActiveParty(100);
}

} // namespace Quillmere
