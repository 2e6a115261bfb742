/*
 * Uses and wears items from the inventory screen. A use first passes the refusal check, then the
 * rules change the game and return a result, and an echo derived from that result decides which
 * sounds, words or screens follow. Weapons and armour are put on instead of used, and restoratives
 * can be taken dose after dose. The container on show and its owner are the user in all of this,
 * so they must still be the right ones when a flow begins.
 */
#include "game/ui/inventory/hand/ItemUse.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/log/Logger.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/InventoryEquip.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/hand/UseRules.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/CameraLift.hpp"

namespace Quillmere {

using UseRules::Echo;

namespace {

// An id of 0 stands for no sound.
void Sound(const PackView& pack, int id, int repeat)
{
    if (id != 0)
        pack.Tools().Old.Sound->Cue(id, repeat);
}

// Asks the rules with the present circumstances: the kind, the item's state, whether the owner of
// the shown pack casts spells, and whether a fight is on.
std::optional<UseRules::Line> Refusal(const PackView& pack, const RuntimeItem& item)
{
    return UseRules::Refusal(pack.KindOf(item), item, pack.IsCaster(pack.Shown()), pack.Errand().Fight() != nullptr);
}

ItemUseResult Use(PackView& pack, const RuntimeItemPtr& item, const RuntimeItemPtr& other = nullptr)
{
    const int character = pack.CharacterOf(pack.OwnerOf(pack.Shown()));
    auto context = RuleContexts::ForItemUse(pack.Session(), character);
    // There may be no context for this character; then the rules get null. It is built anew for
    // each use, because a fight or a scene may have begun or ended since the last one.
    if (context) {
        const FightVisit* const fight = pack.Errand().Fight();
        context->InCombat = fight != nullptr;
        context->ClearCombatPoison = fight ? fight->ClearPoison : nullptr;
        context->InLocationScene = pack.Tools().Towns().IsOpen();
    }
    return InventoryUse::Use(*pack.Shown(), item, other, *pack.Session().Containers.ObjectInfo(),
                             context ? &*context : nullptr);
}

Task<> ShowAsync(PackView& pack, ItemUseResult result, Echo echo)
{
    PackMessages& messages = pack.Messages();
    const int dialog = result.DialogId, about = result.DialogVar0;
    // Requested before anything is shown, so it doesn't depend on how the messages below end.
    if (result.RaisesCameraOnClose)
        CameraLift::Request(pack.Session());
    // The sound and the changed goods come ahead of the screens or words, rather than waiting
    // until the player has dismissed them.
    if (echo.SoundsFirst) {
        Sound(pack, echo.Sound, echo.SoundRepeat);
        if (echo.ChangesGoods)
            pack.Redraw();
    }
    switch (echo.Shows) {
    case Echo::Kind::Nothing:
        break;
    case Echo::Kind::Words:
        co_await messages.SayBeforeSoundAsync(dialog, about, echo.Sound, echo.SoundRepeat);
        // The goods change on screen only after the words, so the player reads about the item
        // while it is still in view.
        if (echo.ChangesGoods)
            pack.Redraw();
        break;
    case Echo::Kind::WordsOverSong:
        co_await messages.SayOverSongAsync(dialog, about, result.MusicTrack);
        break;
    case Echo::Kind::Map:
        // The preface is optional, and 0 means that the map opens directly.
        if (result.PrefaceDialogId != 0)
            co_await messages.SayAsync(result.PrefaceDialogId, about);
        co_await pack.Tools().Books().ShowMapNoteAsync(about);
        break;
    case Echo::Kind::Spyglass:
        co_await messages.SayAsync(dialog, about);
        co_await pack.Tools().Spells().LookThroughSpyglassAsync();
        break;
    }
}

/// Asks after each dose whether the member wants another one.
Task<> TakeDosesAsync(PackView& pack, RuntimeItemPtr item, ItemUseResult result)
{
    constexpr int another = 1800004;
    const int character = pack.CharacterOf(pack.OwnerOf(pack.Shown()));
    GameSession& session = pack.Session();
    // The first dose has already been taken by UseAsync, so its result is told before any
    // question.
    co_await pack.Messages().SayAsync(result.DialogId, result.DialogVar0);
    pack.Redraw();
    // Goes on while the last dose worked and this very item is still there. The comparison is by
    // pointer, so another item of the same kind doesn't count.
    while (result.Outcome == ItemUseOutcome::Returned && std::ranges::count(pack.Shown()->Items, item) > 0) {
        // Set again in each round, since the last dose may have changed the pool that the question
        // quotes.
        session.Story.SetGlobalValue(GlobalKeys::DialogAmount, session.Party.EffectivePool(character));
        session.Story.SetGlobalValue(GlobalKeys::DialogValue, session.Party.EffectivePoolMax(character));
        const int answer = co_await pack.Tools().Dialogs->ShowChoiceIndexById(another, pack.Life());
        // The first choice, index 0, means another dose. Any other answer, or the end of the
        // screen, stops here without a further use.
        if (answer != 0 || pack.Life().IsCancelled())
            co_return;
        result = Use(pack, item);
        pack.Redraw();
        // Tells why the dose did nothing; the loop then ends, because the outcome is no longer
        // Returned.
        if (result.Outcome == ItemUseOutcome::NoEffect)
            co_await pack.Messages().SayAsync(result.DialogId, result.DialogVar0);
    }
}

// The order of the cases matters: kinds that need a target are turned away first, then the rules
// may refuse, then the errand may claim the item for itself. Only what is left is worn or used.
Task<> UseAsync(PackView& pack, RuntimeItemPtr item)
{
    constexpr int useItOnSomething = 1800010;
    const ObjectInfo& kind = pack.KindOf(*item);
    const ObjectType type = kind.ObjectType;
    if (type == ObjectType::Repair || type == ObjectType::Poison || type == ObjectType::BowString) {
        co_await pack.Messages().SayAsync(useItOnSomething);
    } else if (const auto refusal = Refusal(pack, *item)) {
        co_await pack.Messages().SayAsync(refusal->Dialog, refusal->Argument);
    } else if (pack.Errand().TakesUse(pack, item)) {
        co_return;
    } else if (type >= ObjectType::Sword && type <= ObjectType::Armor) {
        if (ItemUse::CanWear(pack, item)) {
            InventoryEquip::Equip(*pack.Shown(), *item, *pack.Session().Containers.ObjectInfo());
            pack.Redraw();
        } else {
            co_await pack.Messages().SayAsync(SharedDialogs::NoUse, item->ObjectId);
        }
    } else {
        const ItemUseResult result = Use(pack, item);
        if (result.Outcome == ItemUseOutcome::NotPorted)
            Logger::For<PackView>().LogInformation("Object {Object} ({Category}) has no use.", item->ObjectId, type);
        // A restorative that has worked leads to the question for more; one that failed is
        // reported like any other item.
        if (type == ObjectType::Restorative && result.Outcome == ItemUseOutcome::Returned)
            co_await TakeDosesAsync(pack, item, result);
        else
            co_await ShowAsync(pack, result, UseRules::EchoOf(result, kind));
    }
}

} // namespace

// The use runs on by itself and holds its own pointer to the item, so it doesn't depend on the
// selection, which is cleared right away.
void ItemUse::UseSelected(PackView& pack)
{
    if (const RuntimeItemPtr item = pack.Selected())
        Forget(UseAsync(pack, item));
    pack.Deselect();
}

Task<> ItemUse::UseOnAsync(PackView& pack, RuntimeItemPtr item, RuntimeItemPtr other)
{
    pack.Redraw();
    // The check concerns the item in use and not its target; whether the two go together is
    // decided in Use.
    if (const auto refusal = Refusal(pack, *item)) {
        co_await pack.Messages().SayAsync(refusal->Dialog, refusal->Argument);
        co_return;
    }
    const ObjectInfo& kind = pack.KindOf(*item);
    const ItemUseResult result = Use(pack, item, other);
    pack.Session().Story.SetDialogKeyObjectId(result.DialogVar0); // a whetstone has words for the sword, too
    co_await ShowAsync(pack, result, UseRules::EchoOf(result, kind));
}

// Containers other than packs can't wear anything. For packs, the answer depends on the kind of
// item and on whether the owner casts spells.
bool ItemUse::CanWear(const PackView& pack, const RuntimeItemPtr& item)
{
    return pack.Shown()->IsPack() &&
           InventoryEquip::CanEquipCategory(pack.KindOf(*item).ObjectType, pack.IsCaster(pack.Shown()));
}

Task<> ItemUse::WearAsync(PackView& pack, RuntimeItemPtr item)
{
    // Taken once, before anything changes, and used for both decisions below. Whether the kind can
    // be worn at all isn't tested here, so a caller asks CanWear for that.
    const auto refusal = Refusal(pack, *item);
    if (!refusal) {
        const ObjectInfo& kind = pack.KindOf(*item);
        InventoryEquip::Equip(*pack.Shown(), *item, *pack.Session().Containers.ObjectInfo());
        Sound(pack, kind.SoundId, kind.SoundRepeat);
    }
    // Redrawn in both cases, and before the message, so the item is back in its place while the
    // refusal is read.
    pack.Redraw();
    if (refusal)
        co_await pack.Messages().SayAsync(refusal->Dialog, refusal->Argument);
}

} // namespace Quillmere
