/*
 * Runs the open inventory screen: it draws the goods of the current errand, keeps the selection
 * and hands dropped items to the target that wants them. Begin takes the errand and makes the
 * first drawing; later changes come back through Redraw, which tidies, draws and restores the
 * scrolling. Drop finds a target and starts its task without waiting for it. Questions and flights
 * mark the screen busy through _isAsking and _holds, which IsBusy reads. End cancels _life, and
 * Redraw, Show and others test that token first, since tasks may still call them.
 */
#include "game/ui/inventory/PackView.hpp"

#include "engine/base/Random.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/log/Logger.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/rules/items/InventoryOrder.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopStock.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"
#include "game/ui/inventory/hand/ItemFlight.hpp"
#include "game/ui/inventory/hand/ItemMoves.hpp"
#include "game/ui/inventory/hand/PackHand.hpp"
#include "game/ui/inventory/hand/PulsingSign.hpp"
#include "game/ui/inventory/hand/QuantityPicker.hpp"
#include "game/ui/inventory/hand/UsualDropTargets.hpp"

namespace Quillmere {

// The members are built in the order of the header: _screen comes before _stage and _layout, which
// read it, and _life before _messages, which takes its token. The hand gets a view that has no
// errand until Begin.
PackView::PackView(PackTools tools, Screen screen, std::shared_ptr<const PaletteResource> palette)
    : _tools(std::move(tools)), _screen(std::move(screen)),
      _stage(_screen.Enhanced ? _screen.Enhanced->Sheet() : CanonicalStage::GetOrCreate(_screen.Root)),
      _layout(_screen.Layout, _screen.Size), _palette(std::move(palette)),
      _pictures(std::make_shared<ItemPictures>(_tools.Old.Resources)),
      _messages(std::make_shared<PackMessages>(_tools, _life.Token())), _grid(_pictures, _tools.Old.Text),
      _peer(_pictures, _tools.Old.Text, "loot_peer_"), _ground(_pictures), _frame(_pictures),
      _hand(std::make_unique<PackHand>(*this, std::make_unique<PulsingSign>(_pictures, _palette, _layout.Authored),
                                       _pictures))
{
    // Before a chapter ends the party may still sort out what lies at its feet.
    _spoken = _messages->Ended.Connect([this, wasOver = Session().HasEnded()] {
        // The flag is cleared before the call, because Deselect sets it anew if yet another
        // message shows by then.
        if (std::exchange(_deselects, false))
            Deselect();
        // wasOver was taken when the screen was built. A screen opened after the session's end
        // therefore stays open after a message, while one during which the session ended closes
        // once the last message is gone.
        if (!wasOver && Session().HasEnded())
            Close();
    });
    if (Enhanced()) {
        _takesAll = Enhanced()->GetAll.Pressed.Connect([this] { ItemMoves::TakeAll(*this, false); });
        _sharesAll = Enhanced()->ShareAll.Pressed.Connect([this] { ItemMoves::TakeAll(*this, true); });
    }
}

PackView::~PackView() = default;

void PackView::Begin(PackErrandPtr errand)
{
    _errand = std::move(errand);
    // Set before the errand is asked for its targets and looks, so that its answers can depend on
    // it.
    _errand->IsEnhanced = Enhanced() != nullptr;
    // The errand's own targets stand before the usual ones. TargetFor takes the first that wants a
    // drop, so an errand can claim a place that a usual target would take as well.
    _targets = _errand->Targets();
    std::ranges::copy(UsualDropTargets::All(), std::back_inserter(_targets));
    Redraw();
}

void PackView::End()
{
    // The offset is saved while the grid still stands, for an errand that may be shown again.
    KeepScrolled();
    _life.Cancel();
    // From here on _hand is null. Activate stays clear of it because IsBusy is true once the life
    // is cancelled.
    _hand = nullptr;
}

const ObjectInfo& PackView::KindOf(const RuntimeItem& item) const
{
    return Session().Containers.ObjectInfo()->KindOf(item.ObjectId);
}

// ---- Goods

void PackView::GoOnWith(PackErrandPtr errand) const
{
    if (!Life().IsCancelled())
        _screen.GoOnWith(std::move(errand));
}

void PackView::Close() const
{
    if (!Life().IsCancelled())
        _screen.Close();
}

Task<> PackView::OpenSheetAsync(int member) const
{
    return Life().IsCancelled() ? Task<>() : _screen.OpenSheet(member);
}

void PackView::Show(RuntimeContainerPtr goods)
{
    // Null changes nothing, so callers may pass the pack of an empty place or the container of an
    // errand that has none.
    if (!goods || Life().IsCancelled())
        return;
    _errand->Shown = std::move(goods);
    Redraw();
}

static void Tidy(RuntimeContainer& goods, const ObjectInfoSet& kinds, std::optional<int> shopChapter = {})
{
    // Listeners hear of a change only when the sorting reports one.
    if (InventoryOrder::Consolidate(goods, kinds, shopChapter))
        goods.Changed();
}

void PackView::Redraw()
{
    if (Life().IsCancelled())
        return;
    const GoodsLook look = _errand->LookOf(*Shown());
    const bool isShop = look.Mode == InventoryLayoutMode::Shop;
    Tidy(*Shown(), *Session().Containers.ObjectInfo(), isShop ? std::optional(look.Chapter) : std::nullopt);
    // This must come before the drawing and before _drawn changes: the grid still has the offset
    // of the earlier goods, and _drawn is the key under which it is kept.
    KeepScrolled();
    if (_errand->ShowsBoth())
        DrawBoth(look);
    else
        DrawGoods(look);
    TellDialogues();
    _drawn = Shown().get();
    if (ShelfScroller* const scroller = _grid.Scroller())
        scroller->ScrollTo(_errand->Scrolled[_drawn]);
    // The cells have just been drawn anew, so the old selection goes before the frame and the
    // errand draw and might ask for it.
    _selected = nullptr;
    _frame.Draw(*this, _layout);
    _errand->Draw(*this);
    if (Enhanced()) {
        Enhanced()->ShowMembers(static_cast<int>(Session().Marching.ActivePartyIndices.size()));
        Enhanced()->ShowLootStones(_errand->ShowsBoth());
        Enhanced()->ShowUseFace(look.HasUseButton());
        Enhanced()->RefreshPanels();
    }
    _screen.Redrawn();
}

/// Each of the goods stays where it was scrolled until the errand ends.
void PackView::KeepScrolled()
{
    if (const ShelfScroller* const scroller = _grid.Scroller())
        _errand->Scrolled[_drawn] = scroller->Offset();
}

void PackView::DrawGoods(const GoodsLook& look)
{
    using enum PackGround::Wearer;
    // Removes what a side-by-side drawing may have left. DrawBoth also ends up here when it finds
    // no peer.
    _peer.Clear();
    _halves.Clear();
    _ground.Draw(*_stage, _layout, look.Mode != InventoryLayoutMode::Member,
                 !Shown()->IsPack()  ? Nobody
                 : IsCaster(Shown()) ? Caster
                                     : Fighter);
    _grid.Draw(*_stage, *Shown(), *Session().Containers.ObjectInfo(), _layout, look);
}

void PackView::DrawBoth(const GoodsLook& look)
{
    const ObjectInfoSet& kinds = *Session().Containers.ObjectInfo();
    const bool isPack = Shown()->IsPack();
    // Remembers whose pack is shown, so that the same pack lies beside the container after a turn.
    // With member 2 shown, Beside becomes 2; a pack of nobody in the party gives -1, which is
    // raised to 0.
    if (isPack)
        _errand->Beside = std::max(OwnerOf(Shown()), 0);
    const RuntimeContainerPtr peer = isPack ? _errand->Container : PackOf(_errand->Beside);
    if (!peer)
        return DrawGoods(look); // nobody has a pack to show
    Tidy(*peer, kinds);
    _ground.Clear();
    // The shown goods always go into _grid, the one that selection and drops use, and the peer
    // into _peer. The loot comes first in the call below and the pack second, so the two sides
    // swap with what is shown.
    const PackHalves::Side live{&_grid, Shown().get(), look}, other{&_peer, peer.get(), _errand->LookOf(*peer)};
    _halves.Draw(*_stage, _layout, kinds, isPack ? other : live, isPack ? live : other);
}

bool PackView::IsOverPeer(Vec2 at) const
{
    // The peer is the half that isn't shown: the loot while a pack is shown, otherwise the pack.
    return IsOver(Shown()->IsPack() ? _halves.Loot() : _halves.Pack(), at);
}

void PackView::TurnToPeer()
{
    if (!Shown()->IsPack())
        _tools.Old.Sound->Cue(SoundIds::Press);
    // The redraw inside Show then picks the goods just left as the new peer, because Beside and
    // the errand's container stay as they are.
    Show(Shown()->IsPack() ? _errand->Container : PackOf(_errand->Beside));
}

/// Sets of whom the next dialogues speak: the member whose portrait is marked, or a random one.
void PackView::TellDialogues()
{
    GameSession& game = Session();
    const auto& party = game.Marching.ActivePartyIndices;
    // An errand without a marked member gives a place that CharacterOf turns into -1, and the dice
    // decide. With an empty party the earlier actor stays.
    const int active = CharacterOf(_errand->ActiveMember(*this));
    if (active >= 0)
        game.Marching.EventActor = active;
    else if (!party.empty())
        game.Marching.EventActor = party[EngineRandom().AsDice()(static_cast<int>(party.size()))];
    game.State.OpenShopRunsAnInn = _errand->Container && ShopStock::RunsAnInn(*_errand->Container);
}

void PackView::Select(RuntimeItemPtr item)
{
    constexpr std::string_view look = "item-cell--selected";
    // The mark is taken off while _selected still names the old item; after the assignment its
    // cell could no longer be found.
    if (const ItemGrid::Cell* const before = _grid.CellOf(_selected))
        before->Box->SetClass(look, false);
    _selected = std::move(item);
    // Only an item with a cell among the shown goods is marked and becomes the object of the
    // dialogues. Null just ends the selection.
    if (const ItemGrid::Cell* const cell = _grid.CellOf(_selected)) {
        cell->Box->SetClass(look);
        Session().Story.SetDialogKeyObjectId(_selected->ObjectId);
    }
    _frame.DrawWindow(*this);
}

void PackView::SetHandling(bool isOn)
{
    // The flag changes even after the screen has closed, but the window is drawn only on a real
    // change and while the screen lives.
    if (std::exchange(_isHandling, isOn) != isOn && !Life().IsCancelled())
        _frame.DrawWindow(*this);
}

void PackView::Activate(const RuntimeItemPtr& item)
{
    if (!IsBusy())
        _hand->Activate(item);
}

void PackView::Deselect()
{
    if (Life().IsCancelled())
        return;
    // A showing message may speak of the item, so the wish is only noted here, and the handler of
    // Ended calls this method again. Without a message the note is cleared and the selection ends
    // now.
    _deselects = _messages->NeedSelection();
    if (!_deselects && _selected)
        Select(nullptr);
}

// ---- The party

int PackView::CharacterOf(int member) const
{
    // Turns a place in the party into a character's index. With the active party {0, 2, 5}, member
    // 1 gives 2, and member 3 gives -1.
    const auto& party = Session().Marching.ActivePartyIndices;
    return member >= 0 && member < std::ssize(party) ? party[member] : -1;
}

RuntimeContainerPtr PackView::PackOf(int member) const
{
    return Session().Containers.GetActorInventory(CharacterOf(member));
}

int PackView::OwnerOf(const RuntimeContainerPtr& pack) const
{
    for (int member = 0; CharacterOf(member) >= 0; member++) {
        // The test for null keeps a missing pack from matching a member who has none either.
        if (pack && PackOf(member) == pack)
            return member;
    }
    return -1;
}

bool PackView::IsCaster(const RuntimeContainerPtr& pack) const
{
    // The pack must not be null; DrawGoods asks only after IsPack has been true.
    return RuleContexts::ForTransfer(Session()).IsCaster(*pack);
}

// ---- Places

Ui::ElementPtr PackView::Place(int action) const
{
    // The layouts name their elements by kind and action, so for the action 22 this tries
    // hotspot_22, imagebutton_22 and button_22 and takes the first that exists.
    for (const char* kind : {"hotspot", "imagebutton", "button"}) {
        if (Ui::ElementPtr place = _screen.Root->Find(fmt::format("{}_{}", kind, action)))
            return place;
    }
    return nullptr;
}

Rect PackView::RectOf(const Ui::Element& element) const
{
    const Rect bound = element.Bound();
    // Both corners are converted, not just the first, so that the size is scaled too: where the
    // stage shows at half size, a box 50 wide in the window becomes 100 wide.
    const Vec2 corner = _stage->ToLocal({bound.x, bound.y}), end = _stage->ToLocal({bound.Right(), bound.Bottom()});
    return {corner.x, corner.y, end.x - corner.x, end.y - corner.y};
}

bool PackView::IsOver(int action, Vec2 at) const
{
    const Ui::ElementPtr place = Place(action);
    return place && RectOf(*place).Contains(at);
}

int PackView::MemberAt(Vec2 at) const
{
    for (int member = 0; CharacterOf(member) >= 0; member++) {
        // The portraits' actions follow each other, so member 1 is tested at FirstMember + 1,
        // which is 3.
        if (IsOver(PackPlace::FirstMember + member, at))
            return member;
    }
    return -1;
}

int PackView::TakerAt(Vec2 at) const
{
    const int member = MemberAt(at);
    // A portrait goes first. The pack half counts only while the container is shown, since
    // otherwise it is the half the item comes from.
    return member < 0 && !Shown()->IsPack() && IsOver(_halves.Pack(), at) ? _errand->Beside : member;
}

bool PackView::IsOverContainer(Vec2 at) const
{
    return IsOver(PackPlace::Window, at) || (Shown()->IsPack() && IsOver(_halves.Loot(), at));
}

// ---- Drops

DropTarget* PackView::TargetFor(const ItemDrop& drop) const
{
    const auto found =
        std::ranges::find_if(_targets, [&](const DropTargetPtr& target) { return target->Wants(*this, drop); });
    return found == _targets.end() ? nullptr : found->get();
}

DropSign PackView::SignFor(const ItemDrop& drop) const
{
    const DropTarget* const target = TargetFor(drop);
    return target ? target->SignFor(*this, drop) : DropSign();
}

void PackView::Drop(ItemDrop drop)
{
    // Told before the target is sought, because a message during the move may name the item, and
    // because the drop is moved away below.
    Session().Story.SetDialogKeyObjectId(drop.Item->ObjectId);
    if (DropTarget* const target = TargetFor(drop))
        Forget(target->TakeAsync(*this, std::move(drop)));
    else
        Redraw(); // the item goes back to its cell
}

void PackView::Send(const RuntimeItemPtr& item, int toPlace)
{
    const ItemGrid::Cell* const cell = _grid.CellOf(item);
    const Ui::ElementPtr place = Place(toPlace);
    // Makes the drop that a drag to the middle of the place would make, so the same targets and
    // rules decide. Nothing happens for an item outside the shown goods or a place the screen
    // lacks.
    if (cell && place)
        Drop({.Item = item, .From = Shown(), .At = RectOf(*place).Centre(), .FliesFrom = RectOf(*cell->Box).Centre()});
}

Task<int> PackView::AskHowManyAsync(int max, bool allowShare, bool isFixed)
{
    co_return co_await Meanwhile(
        _isAsking, [&] { return QuantityPicker::AskAsync(_tools, _stage, {max, allowShare, isFixed}, Life()); });
}

void PackView::Fly(const RuntimeItem& item, Vec2 from, int toPlace, int sound)
{
    _tools.Old.Sound->Cue(sound);
    // The pause is the old game's
    Forget(HoldAsync([=, this, picture = ItemIconResolver::ResolveBmxSubResource(KindOf(item), item.ItemFlags)] {
        return FlyAsync(picture, from, toPlace);
    }));
}

Task<> PackView::HoldAsync(std::function<Task<>()> work)
{
    // Holds may overlap, hence a count. With two flights it goes to 2, the first to end leaves 1,
    // and only the second brings it to 0 and calls KeysFree.
    _holds++;
    co_await Finally(work, [this] {
        if (--_holds == 0 && !Life().IsCancelled())
            _screen.KeysFree();
    });
}

Task<> PackView::FlyAsync(std::string picture, Vec2 from, int toPlace)
{
    const ItemPictures::Picture flyer = _pictures->Load(picture);
    const Ui::ElementPtr place = Place(toPlace);
    // Without a picture or a place there is no flight, but the hold around this task still ends in
    // the usual way.
    if (!flyer || !place || Life().IsCancelled())
        co_return;
    const Vec2 to = RectOf(*place).Centre(), size = SpriteDisplay::DisplaySize(*flyer);
    Logger::For<PackView>().LogDebug("Drop flight: {0} from {1},{2} to {3},{4}, {5} steps at {6}x{7}.", picture, from.x,
                                     from.y, to.x, to.y, ItemDropFlight::Steps, size.x, size.y);
    Ui::ElementPtr ring;
    // Only the old look gets a ring, and not for a flight to the container's window.
    if (toPlace != PackPlace::Window && !Enhanced()) {
        constexpr int bright = 8;
        ring = Ui::Box("pack-ring", "flight_ring");
        place->Add(ring);
        PulsingSign::ShowRing(*_pictures, *ring, bright);
    }
    co_await Finally([&] { return ItemFlight::FlyAsync(_stage, flyer, from, to, Life()); },
                     [&] {
                         // Done in the closing step, so that a cancelled flight leaves no ring on
                         // the place.
                         if (ring)
                             ring->Remove();
                     });
}

} // namespace Quillmere
