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

/// The open inventory screen, for the classes that work on it. Tasks may outlive the screen: their calls then do
/// nothing, and whatever waits with the token Life() is cancelled.
class PackView final : public OwnsFlows {
public:
    struct Screen {
        Ui::ElementPtr Root;
        Vec2 Size; // of the old screen, mostly 1600 x 1200
        InventoryLayout Layout;
        std::function<void()> Close;
        std::function<void(PackErrandPtr)> GoOnWith;
        std::function<Task<>(int member)> OpenSheet;
        std::function<void()> Redrawn;
        std::function<void()> KeysFree;                    // called when the screen takes keys again
        std::shared_ptr<EnhancedInventoryLayout> Enhanced; // null in the old look
    };
    PackView(PackTools tools, Screen screen, std::shared_ptr<const PaletteResource> palette);
    ~PackView();

    void Begin(PackErrandPtr errand);
    /// Called when the screen begins to close.
    void End();

    const PackTools& Tools() const { return _tools; }
    GameSession& Session() const { return *_tools.Session; }
    const ObjectInfo& KindOf(const RuntimeItem& item) const;
    PackMessages& Messages() const { return *_messages; }
    const CancelToken& Life() const { return _life.Token(); }
    PackErrand& Errand() const { return *_errand; }
    /// Ends the current errand, such as opening a lock, and starts another one on the same screen.
    void GoOnWith(PackErrandPtr errand) const;
    void Close() const;
    Task<> OpenSheetAsync(int member) const;

    // ---- Goods

    const RuntimeContainerPtr& Shown() const { return _errand->Shown; }
    /// Whether they lie on a shop's shelf.
    bool ShowsShelf() const { return _errand->LookOf(*Shown()).Mode == InventoryLayoutMode::Shop; }
    void Show(RuntimeContainerPtr goods);
    /// Sorts and draws the goods, and ends the selection. Call it after each change of the goods.
    void Redraw();

    /// The enhanced look shows a container and a pack side by side: Shown() and its peer. Items of the peer can be
    /// taken only after TurnToPeer().
    const ItemGrid& Peer() const { return _peer; }
    bool IsOverPeer(Vec2 at) const;
    void TurnToPeer();

    const RuntimeItemPtr& Selected() const { return _selected; }
    void Select(RuntimeItemPtr item);
    /// Call it when a drag of an item or a look at it begins or ends. Meanwhile the member's bag is drawn open.
    void SetHandling(bool isOn);
    bool IsHandling() const { return _isHandling; }
    /// Ends the selection. While a message shows, the item stays selected until the message has ended.
    void Deselect();

    // ---- The party. `member` is a place in the party, from 0

    int CharacterOf(int member) const;             // -1 when the place is empty
    RuntimeContainerPtr PackOf(int member) const;  // null when the place is empty
    int OwnerOf(const RuntimeContainerPtr&) const; // -1 when it's no member's pack
    bool IsCaster(const RuntimeContainerPtr&) const;

    // ---- Places. Points and boxes are in pixels of 1600 x 1200

    const Ui::ElementPtr& Stage() const { return _stage; }
    const Ui::ElementPtr& Root() const { return _screen.Root; } // fills the window
    EnhancedInventoryLayout* Enhanced() const { return _screen.Enhanced.get(); }
    /// The element of a PackPlace. Null when the screen lacks it.
    Ui::ElementPtr Place(int action) const;
    Rect RectOf(const Ui::Element& element) const;
    bool IsOver(int action, Vec2 at) const;
    int MemberAt(Vec2 at) const; // the member whose portrait is there, or -1
    int TakerAt(Vec2 at) const;  // the member who would get an item dropped there, or -1
    bool IsOverContainer(Vec2 at) const;
    const InventoryLayout& Layout() const { return _layout.Authored; }
    const Rect& GoodsBox() const { return _layout.FullBox; }
    Rgba Pen(int number, Rgba fallback) const { return PaletteColors::ResolvePen(_palette.get(), number, fallback); }
    const ItemGrid& Grid() const { return _grid; }
    /// The box of a member's worn items. Null when it doesn't show.
    const Ui::ElementPtr& WornBox() const { return _ground.Worn(); }

    // ---- Moves and questions

    /// Gives the item to the first drop target that wants it.
    void Drop(ItemDrop drop);
    /// Drops an item on a PackPlace without a drag.
    void Send(const RuntimeItemPtr& item, int toPlace);
    DropSign SignFor(const ItemDrop& drop) const;
    /// Returns a number, QuantityPicker::Share or QuantityPicker::None; None also when the screen closes. With
    /// `isFixed` the player can only take all or none.
    Task<int> AskHowManyAsync(int max, bool allowShare, bool isFixed = false);
    /// Lets an item's picture fly to a PackPlace. As in the old game, the screen takes no clicks and keys meanwhile.
    void Fly(const RuntimeItem& item, Vec2 from, int toPlace, int sound);
    /// The screen takes no clicks and keys until the work has ended.
    Task<> HoldAsync(std::function<Task<>()> work);
    /// Whether the screen takes no clicks and keys now.
    bool IsBusy() const { return _isAsking || _holds > 0 || Life().IsCancelled(); }
    /// Does what a click on the item does.
    void Activate(const RuntimeItemPtr& item);

private:
    DropTarget* TargetFor(const ItemDrop& drop) const;
    void TellDialogues();
    void KeepScrolled();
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
    const RuntimeContainer* _drawn = nullptr;
    std::vector<DropTargetPtr> _targets;
    RuntimeItemPtr _selected;
    Connection _spoken, _takesAll, _sharesAll;
    bool _deselects = false;
    bool _isAsking = false, _isHandling = false;
    int _holds = 0;
};

} // namespace Quillmere
