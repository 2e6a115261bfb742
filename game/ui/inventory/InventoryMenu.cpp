/*
 * Runs the pack screen for one errand at a time; the errand decides what clicks, uses and leaving
 * mean. RunAsync stores the errand and pushes the screen, BuildWhileHidden makes a PackView for
 * it, and clicks go to the errand first and then to the view. The errand outlasts the view: the
 * view goes when the screen is disabled, the errand when RunAsync finishes or GoOnWith replaces
 * it. Each redraw renews the places that keys can reach, because the item cells among them change.
 */
#include "game/ui/inventory/InventoryMenu.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"
#include "game/ui/inventory/hand/ItemPage.hpp"
#include "game/ui/inventory/hand/ItemUse.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/play/GroundBagService.hpp"

namespace Quillmere {

InventoryMenu::InventoryMenu() = default;
InventoryMenu::~InventoryMenu() = default;

void InventoryMenu::Construct(PackTools tools, std::shared_ptr<ScreenNavigator> navigator)
{
    _tools = std::move(tools);
    _navigator = std::move(navigator);
    // These questions can come while the screen is hidden, so they check that there is a view
    // before they use it.
    auto& keys = *Object().Find<MenuLayerHost>();
    keys.HoldsKeys = [this] { return _view && _view->IsBusy(); };
    // The next presses use what is marked, or hand over what lies there.
    keys.MustBeSeen = [this] {
        return _view && _errand && _errand->Shown->IsPack() && (_view->Selected() || !_errand->CanSelect());
    };
}

Task<> InventoryMenu::RunAsync(std::shared_ptr<PackErrand> errand, std::function<Task<>()> shown)
{
    // Several callers may wait for the same errand to end, and one of them may take the screen
    // first. So the check is made again after each wait.
    while (_errand)
        co_await Until([this] { return !_errand; }, Life());
    _errand = std::move(errand);
    const ScreenPtr self = Self();
    co_await Finally(
        [&]() -> Task<> {
            // With `shown`, the screen opens unfaded, then `shown` runs, and after that this waits
            // until the screen is off the stack. Either way the errand ends last, even if a step
            // throws.
            if (shown) {
                co_await Finally([&] { return _navigator->PushUnfaded(self); }, shown);
                co_await _navigator->WhenOffStackAsync(self);
            } else {
                co_await _navigator->PushAndWaitAsync(self);
            }
        },
        [this] { EndErrand(); });
}

// Changes the errand while the screen stays open. The RunAsync that opened it keeps waiting, and
// at the end it closes whichever errand is current then.
void InventoryMenu::GoOnWith(std::shared_ptr<PackErrand> errand)
{
    EndErrand();
    _errand = std::move(errand);
    _view->Begin(_errand);
}

/// Ends the errand, and removes a bag on the ground that is empty now.
void InventoryMenu::EndErrand()
{
    // The member is empty before End runs, and the local pointer keeps the errand alive until the
    // bag has been dealt with.
    const auto errand = std::exchange(_errand, nullptr);
    errand->End();
    if (errand->Container && _tools->Session->Containers.ReleaseGroundBagIfEmpty(errand->Container))
        _tools->Bags->Despawn(*errand->Container);
}

// Needs the errand that RunAsync has set, as the view begins with it. The order matters: the view
// must be in _view before Begin, because a redraw leads to RenewKeys, which reads it.
void InventoryMenu::BuildWhileHidden()
{
    const auto palette = _tools->Old.Resources->Load<const PaletteResource>("INVENTOR.PAL");
    auto& places = OldTemplate();
    const UserInterface& authored = places.Template();
    const Vec2 size{static_cast<float>(authored.Frame.Width), static_cast<float>(authored.Frame.Height)};
    const InventoryLayout layout = authored.Inventory.value_or(InventoryLayout());
    _heads = _tools->Pieces()->ShowHeads(Root(), PackPlace::FirstMember);
    // Without the enhanced feature _enhanced stays null, and KeyPlaces then returns the places as
    // they are.
    if (GameOptions::IsOn(EnhancedFeature::Inventory))
        _enhanced = EnhancedInventoryLayout::TryShow({_tools->Art, _tools->Pieces(), _tools->Old.Resources}, Root(),
                                                     PackLayout(layout, size).FullBox);
    _view = std::make_shared<PackView>(
        *_tools,
        PackView::Screen{
            .Root = Root(),
            .Size = size,
            .Layout = layout,
            .Close = [this] { Forget(LeaveAsync(), _logger); },
            .GoOnWith = [this](std::shared_ptr<PackErrand> errand) { GoOnWith(std::move(errand)); },
            .OpenSheet = [this](int member) { return OpenSheetAsync(member); },
            .Redrawn =
                [this] {
                    const GoodsLook look = _errand->LookOf(*_errand->Shown);
                    OldTemplate().SetEntryIcon(PackPlace::Use, look.UseIcon);
                    OldTemplate().SetEntryState(PackPlace::Use, true, look.HasUseButton());
                    RenewKeys();
                },
            .KeysFree = [this] { Object().Find<MenuLayerHost>()->ReleaseHeldKeys(); },
            .Enhanced = _enhanced,
        },
        palette);
    // Hidden and out of reach of the keys here. This happens before Built is connected below, so
    // it doesn't renew the keys.
    places.SetEntryState(PackPlace::MoreInfo, false, false);
    _view->Begin(_errand);
    // Changing an entry's state raises Built. The redraw above still calls RenewKeys itself, since
    // Built stays silent if the template has no such entry.
    _places = places.Built.Connect([this](const std::vector<NavWidget>&) { RenewKeys(); });
}

void InventoryMenu::OnBeforeHide()
{
    // End is called again in OnDisable, so it has to bear a second call.
    _view->End();
}

void InventoryMenu::OnDisable()
{
    // Cut first, so that a late Built can't reach RenewKeys once the view is gone.
    _places.End();
    _heads.End();
    if (const auto view = std::exchange(_view, nullptr))
        view->End();
    _enhanced = nullptr;
}

Task<> InventoryMenu::LeaveAsync()
{
    // A second press on the exit while the first is still at work does nothing.
    if (_isLeaving || !_view)
        co_return;
    co_await Meanwhile(_isLeaving, [&]() -> Task<> {
        // The errand has its say while the view still stands; the screen closes after that.
        co_await _errand->LeaveAsync(*_view);
        co_await _navigator->Close(*this);
    });
}

void InventoryMenu::PrimaryAction(int actionId)
{
    // Drops clicks while the view is busy, while the screen is leaving, or when another screen is
    // on top.
    if (!_view || _view->IsBusy() || _isLeaving || _navigator->Current().get() != this)
        return;
    // Members have ids in a row, so FirstMember + 2 stands for member 2.
    if (actionId >= PackPlace::FirstMember && actionId <= PackPlace::LastMember)
        return ClickMember(actionId - PackPlace::FirstMember);
    switch (actionId) {
    case PackPlace::Exit:
        return Forget(LeaveAsync(), _logger);
    case PackPlace::Use:
        // The errand may take the click. If it doesn't, the selected item is used, but only out of
        // a pack and not out of a container.
        if (!_errand->ClickUse(*_view) && _view->Shown()->IsPack())
            ItemUse::UseSelected(*_view);
        return;
    case PackPlace::Window:
        return ClickWindow();
    case PackPlace::Purse:
        return Forget(TellMoneyAsync(), _logger);
    }
}

void InventoryMenu::ClickMember(int member)
{
    // Happens before the Shift check, so opening a sheet drops the selection too.
    _view->Deselect();
    if (_tools->Keys->Shift())
        return Forget(OpenSheetAsync(member), _logger);
    const RuntimeContainerPtr pack = _view->PackOf(member);
    // The errand is asked even when the member has no pack; without one there is nothing to show.
    if (_errand->ClickMember(*_view, member) || !pack)
        return;
    if (pack != _view->Shown())
        _tools->Old.Sound->Cue(SoundIds::Press);
    _view->Show(pack);
}

/// Puts the selected item there. Without a selection, shows the container's goods, or the party's keys if none is open.
void InventoryMenu::ClickWindow()
{
    // Only an item from a pack is sent. With a container on view the click just drops the
    // selection, and in both cases nothing else happens.
    if (const RuntimeItemPtr item = _view->Selected()) {
        if (_view->Shown()->IsPack())
            _view->Send(item, PackPlace::Window);
        else
            _view->Deselect();
        return;
    }
    if (_errand->ClickWindow(*_view))
        return;
    const RuntimeContainerPtr goods =
        _errand->Container ? _errand->Container : _tools->Session->Containers.SharedKeysInventory();
    if (goods != _view->Shown())
        _view->Show(goods);
}

// Tells about a place instead of using it: a member's sheet, the picture in the window, the money,
// or what a button does. An entry that is unknown or has no icon gives a number below 0 and stays
// silent.
Task<> InventoryMenu::SecondaryAction(int actionId)
{
    constexpr int whatItIs = 1800017, whatItDoes = 1800026, withoutHelp = 127;
    if (!_view || _view->IsBusy())
        co_return;
    if (actionId >= PackPlace::FirstMember && actionId <= PackPlace::LastMember)
        co_await OpenSheetAsync(actionId - PackPlace::FirstMember);
    else if (actionId == PackPlace::Window)
        co_await _view->Messages().SayAsync(whatItIs, PackFrame::PictureOf(*_view));
    else if (actionId == PackPlace::Purse)
        co_await TellMoneyAsync();
    else if (const int icon = OldTemplate().TryGetIconBase(actionId).value_or(-1); icon >= 0 && actionId != withoutHelp)
        co_await _view->Messages().SayAsync(whatItDoes, icon);
}

Task<> InventoryMenu::OpenSheetAsync(int member)
{
    // A number below 0 means that nobody stands in this place.
    if (_view->CharacterOf(member) < 0)
        co_return;
    CharacterSheetOpening.Raise(member);
    if (_errand->CanGive()) // silent while the party picks a lock
        _tools->Old.Sound->Cue(SoundIds::Press);
    co_await _tools->Sheets->ShowSheetAsync(member);
}

Task<> InventoryMenu::TellMoneyAsync()
{
    constexpr int purse = 1800034;
    // The sum must be stored before the dialogue starts, which can then read it from the global
    // values.
    _tools->Session->Story.SetGlobalValue(GlobalKeys::DialogAmount, _tools->Session->Progress.PartyGold);
    co_await _tools->Dialogs->ShowById(purse, _view->Life());
}

void InventoryMenu::RenewKeys()
{
    // The goods area lets the pointer through, as the item cells in it are places of their own.
    if (const Ui::ElementPtr goods = _view->Place(PackPlace::Goods))
        goods->SetPicking(Ui::Picking::Ignore);
    Object().Find<MenuLayerHost>()->SetWidgets(KeyPlaces());
}

// Lists the places in a fixed order: the template's entries, the item cells, what the errand adds,
// and the two loot buttons when it shows both sides.
std::vector<NavWidget> InventoryMenu::KeyPlaces() const
{
    std::vector<NavWidget> places;
    for (const NavWidget& place : OldTemplate().CurrentNavWidgets()) {
        // The area itself is left out, because the first item cell takes over its id.
        if (place.Element && place.ActionId != PackPlace::Goods)
            places.push_back(place);
    }
    // The id is Goods plus the cell's index, so the third cell gets Goods + 2. The index comes
    // from the cell's address, so the loop must go by reference and not by copy.
    for (const ItemGrid::Cell& cell : _view->Grid().Cells())
        places.push_back({
            .Element = cell.Box,
            .CanonicalRect = [stage = _view->Stage(),
                              box = cell.Box] { return CanonicalStage::PartInSight(*stage, *box); },
            .Primary = [view = _view.get(), item = cell.Item] { view->Activate(item); },
            .Secondary =
                [view = _view.get(), item = cell.Item] {
                    if (!view->IsBusy())
                        Quillmere::Forget(ItemPage::ShowAsync(*view, item));
                },
            .ActionId = PackPlace::Goods + static_cast<int>(&cell - _view->Grid().Cells().data()),
        });
    std::ranges::move(_errand->MorePlaces(*_view), std::back_inserter(places));
    if (_errand->ShowsBoth()) {
        for (auto* const loot : {&_enhanced->ShareAll, &_enhanced->GetAll})
            places.push_back({
                .Element = loot->Stone,
                .Label = loot->Word,
                .Primary = [loot] { loot->Pressed.Raise(); },
            });
    }
    // Comes last, so that the enhanced layout gets the whole list, with the places added by the
    // errand.
    return _enhanced ? _enhanced->WhereTheyAre(std::move(places)) : places;
}

} // namespace Quillmere
