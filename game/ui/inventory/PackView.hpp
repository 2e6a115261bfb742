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

/// The screen of packs while it shows, for errands, drop targets and flows.
///
/// Flows may outlive the screen: what they ask of it then does nothing, and waits with its token end.
class PackView final : public OwnsFlows {
public:
    struct Screen {
        Ui::ElementPtr Root;
        Vec2 Size; // of the template
        InventoryLayout Layout;
        std::function<void()> Close;
        std::function<void(PackErrandPtr)> GoOnWith;
        std::function<Task<>(int member)> OpenSheet;
        std::function<void()> Redrawn;                     // keys reach other places now
        std::function<void()> KeysFree;                    // keys that had to wait may go on
        std::shared_ptr<EnhancedInventoryLayout> Enhanced; // null for the old look
    };
    PackView(PackTools tools, Screen screen, std::shared_ptr<const PaletteResource> palette);
    ~PackView();

    void Begin(PackErrandPtr errand);
    /// The screen begins to close.
    void End();

    const PackTools& Tools() const { return _tools; }
    GameSession& Session() const { return *_tools.Session; }
    const ObjectInfo& KindOf(const RuntimeItem& item) const;
    PackMessages& Messages() const { return *_messages; }
    const CancelToken& Life() const { return _life.Token(); }
    PackErrand& Errand() const { return *_errand; }
    /// Another errand takes the place of this one, which ends.
    void GoOnWith(PackErrandPtr errand) const;
    void Close() const;
    Task<> OpenSheetAsync(int member) const;

    // ---- Goods

    const RuntimeContainerPtr& Shown() const { return _errand->Shown; }
    void Show(RuntimeContainerPtr goods);
    /// Sorts and draws the goods, and ends the selection. To be called after each change of the goods.
    void Redraw();

    /// The goods beside those that show. The player has to turn to them before he can take anything. Only the enhanced
    /// look has some.
    const ItemGrid& Peer() const { return _peer; }
    bool IsOverPeer(Vec2 at) const;
    void TurnToPeer();

    const RuntimeItemPtr& Selected() const { return _selected; }
    void Select(RuntimeItemPtr item);
    /// An item is carried or looked at. The member's bag is open meanwhile.
    void Handle(bool isOn);
    bool IsHandling() const { return _isHandling; }
    /// Waits for a line that still speaks of the selected item.
    void Deselect();

    // ---- The party, by portrait

    int CharacterOf(int member) const;             // -1 for nobody
    RuntimeContainerPtr PackOf(int member) const;  // null for nobody
    int OwnerOf(const RuntimeContainerPtr&) const; // -1 for nobody
    bool IsCaster(const RuntimeContainerPtr&) const;

    // ---- Places. Points and boxes are canonical

    const Ui::ElementPtr& Stage() const { return _stage; }
    const Ui::ElementPtr& Root() const { return _screen.Root; } // fills the window
    EnhancedInventoryLayout* Enhanced() const { return _screen.Enhanced.get(); }
    /// A place of the old template, see PackPlace. Null when the template lacks it.
    Ui::ElementPtr Place(int action) const;
    Rect RectOf(const Ui::Element& element) const;
    bool IsOver(int action, Vec2 at) const;
    int MemberAt(Vec2 at) const; // whose portrait is there; -1 for nobody's
    int TakerAt(Vec2 at) const;  // whose portrait, or pack beside the container; -1 for nobody's
    bool IsOverContainer(Vec2 at) const;
    const InventoryLayout& Layout() const { return _layout.Authored; }
    const Rect& GoodsBox() const { return _layout.FullBox; }
    Rgba Pen(int number, Rgba fallback) const { return PaletteColors::ResolvePen(_palette.get(), number, fallback); }
    const ItemGrid& Grid() const { return _grid; }
    /// Where a member wears things. Null while no pack shows.
    const Ui::ElementPtr& WornBox() const { return _ground.Worn(); }

    // ---- What drops and flows do

    /// The first target that wants the item takes it.
    void Drop(ItemDrop drop);
    /// Drops an item on a place of the template, for a click or a key.
    void Send(const RuntimeItemPtr& item, int toPlace);
    DropSign SignFor(const ItemDrop& drop) const;
    /// Answers a number, QuantityPicker::Share, or QuantityPicker::None, also when the screen closes meanwhile.
    Task<int> AskHowManyAsync(int max, bool allowShare, bool isFixed = false);
    /// The picture of an item flies to a place of the template. Clicks and keys wait until it is there.
    void Fly(const RuntimeItem& item, Vec2 from, int toPlace, int sound);
    /// Clicks and keys wait until the work has ended.
    Task<> HoldAsync(std::function<Task<>()> work);
    /// Whether clicks and keys have to wait. They do for ever once the screen closes.
    bool IsBusy() const { return _isAsking || _holds > 0 || Life().IsCancelled(); }
    /// Does for a key what a click on the item does.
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
    bool _deselects = false; // after the last line
    bool _isAsking = false, _isHandling = false;
    int _holds = 0;
};

} // namespace Quillmere
