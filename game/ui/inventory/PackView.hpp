#pragma once

#include "game/assets/PaletteColors.hpp"
#include "game/ui/inventory/PackErrand.hpp"
#include "game/ui/inventory/PackMessages.hpp"
#include "game/ui/inventory/enhanced/PackHalves.hpp"
#include "game/ui/inventory/look/ItemGrid.hpp"
#include "game/ui/inventory/look/PackFrame.hpp"
#include "game/ui/inventory/look/PackGround.hpp"

namespace Quillmere {

class EnhancedInventoryLayout;
class PackHand;

/// The screen of packs while it shows: what errands, drop targets and flows can ask of it.
///
/// It holds the item that is selected, never its place, for each redraw sorts the goods. Flows may outlive the screen:
/// then nothing that they ask of it does anything, and waits with its token end.
class PackView final : public OwnsFlows {
public:
    struct Screen {
        Ui::ElementPtr Root;
        Vec2 Size; // for which it is designed
        InventoryLayout Layout;
        std::function<void()> Close;
        std::function<void(PackErrandPtr)> GoOnWith;
        std::function<Task<>(int member)> OpenSheet;
        std::function<void()> Redrawn;                     // other places can be reached by keys
        std::function<void()> KeysFree;                    // those that had to wait
        std::shared_ptr<EnhancedInventoryLayout> Enhanced; // null for the old look
    };
    PackView(PackTools tools, Screen screen, std::shared_ptr<const PaletteResource> palette);
    ~PackView();

    void Begin(PackErrandPtr errand);
    /// The screen begins to go.
    void End();

    const PackTools& Tools() const { return _tools; }
    GameSession& Session() const { return *_tools.Session; }
    const ObjectInfo& KindOf(const RuntimeItem& item) const;
    PackMessages& Messages() const { return *_messages; }
    const CancelToken& Life() const { return _life.Token(); }
    PackErrand& Errand() const { return *_errand; }
    /// What a lock has kept shut shows at once: this errand ends, and another one takes its place.
    void GoOnWith(PackErrandPtr errand) const;
    void Close() const;
    /// Of a member, over this screen.
    Task<> OpenSheetAsync(int member) const;

    // ---- Goods

    const RuntimeContainerPtr& Shown() const { return _errand->Shown; }
    void Show(RuntimeContainerPtr goods);
    /// After each change of the goods. Nothing is selected then.
    void Redraw();

    /// What lies beside them in the enhanced look; without cells else. Nothing can be done with it before it is turned
    /// to.
    const ItemGrid& Peer() const { return _peer; }
    bool IsOverPeer(Vec2 at) const;
    void TurnToPeer();

    const RuntimeItemPtr& Selected() const { return _selected; }
    void Select(RuntimeItemPtr item);
    /// One is carried or looked at: a member's bag is open meanwhile.
    void Handle(bool isOn);
    bool IsHandling() const { return _isHandling; }
    /// Not before a line has ended that speaks of it.
    void Deselect();

    // ---- The party, by portrait

    int CharacterOf(int member) const;             // -1 for nobody
    RuntimeContainerPtr PackOf(int member) const;  // null for nobody
    int OwnerOf(const RuntimeContainerPtr&) const; // -1 when it is nobody's
    bool IsCaster(const RuntimeContainerPtr&) const;

    // ---- Places. Points and boxes are canonical

    const Ui::ElementPtr& Stage() const { return _stage; }
    const Ui::ElementPtr& Root() const { return _screen.Root; } // fills the window
    EnhancedInventoryLayout* Enhanced() const { return _screen.Enhanced.get(); }
    /// Of the old template, by action id. Null when it has none.
    Ui::ElementPtr Place(int action) const;
    Rect RectOf(const Ui::Element& element) const;
    bool IsOver(int action, Vec2 at) const;
    int MemberAt(Vec2 at) const; // whose portrait is there; -1 for nobody's
    int TakerAt(Vec2 at) const;  // or whose pack lies there, beside the container that shows
    bool IsOverContainer(Vec2 at) const;
    const InventoryLayout& Layout() const { return _layout.Authored; }
    const Rect& GoodsBox() const { return _layout.FullBox; }
    /// A colour of the screen's palette; another one when that isn't there.
    Rgba Pen(int number, Rgba fallback) const { return PaletteColors::ResolvePen(_palette.get(), number, fallback); }
    const ItemGrid& Grid() const { return _grid; }
    /// Where a member wears things. Null while no pack shows.
    const Ui::ElementPtr& WornBox() const { return _ground.Worn(); }

    // ---- What drops and flows do

    /// Whoever wants the item there takes it.
    void Drop(ItemDrop drop);
    /// The same for an item that a click or a key sends to one of the places.
    void Send(const RuntimeItemPtr& item, int toPlace);
    DropSign SignFor(const ItemDrop& drop) const;
    /// QuantityPicker::None when the screen goes meanwhile, QuantityPicker::Share for all.
    Task<int> AskHowManyAsync(int max, bool allowShare, bool isFixed = false);
    /// The picture of an item flies to one of the places. Nothing else can be done until it is there.
    void Fly(const RuntimeItem& item, Vec2 from, int toPlace, int sound);
    /// Nothing else can be done here until the work has ended.
    Task<> HoldAsync(std::function<Task<>()> work);
    /// Whoever wants something has to wait; for ever when the screen goes.
    bool IsBusy() const { return _isAsking || _holds > 0 || Life().IsCancelled(); }
    /// A key in place of a click.
    void Activate(const RuntimeItemPtr& item);

private:
    DropTarget* TargetFor(const ItemDrop& drop) const;
    void TellDialogues();
    void DrawGoods(const GoodsLook& look);
    void DrawBoth(const GoodsLook& look);
    bool IsOver(const Ui::ElementPtr& half, Vec2 at) const { return half && RectOf(*half).Contains(at); }
    Task<> FlyAsync(std::string picture, Vec2 from, int toPlace);

    const PackTools _tools;
    const Screen _screen;
    const Ui::ElementPtr _stage;
    const PackLayout _layout;
    const std::shared_ptr<const PaletteResource> _palette;
    const std::shared_ptr<ItemPictures> _pictures;
    CancelSource _life;
    const std::shared_ptr<PackMessages> _messages;
    ItemGrid _grid, _peer;
    PackHalves _halves;
    PackGround _ground;
    PackFrame _frame;
    std::unique_ptr<PackHand> _hand;

    PackErrandPtr _errand;
    std::vector<DropTargetPtr> _targets; // asked in order
    RuntimeItemPtr _selected;
    Connection _spoken, _takesAll, _sharesAll;
    bool _deselects = false; // when the last line has ended
    bool _isAsking = false, _isHandling = false;
    int _holds = 0;
};

} // namespace Quillmere
