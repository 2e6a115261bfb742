#pragma once

#include "game/ui/framework/input/DragGesture.hpp"
#include "game/ui/inventory/enhanced/PackGuide.hpp"
#include "game/ui/inventory/hand/PulsingSign.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

class PackView;

/// Turns clicks and drags on the inventory screen into selecting, moving and scrolling goods.
class PackHand {
public:
    PackHand(PackView& pack, std::unique_ptr<PulsingSign> sign, std::shared_ptr<ItemPictures> pictures);
    PackHand(const PackHand&) = delete;
    ~PackHand();

    /// Does what a click on the item does.
    void Activate(const RuntimeItemPtr& item);

private:
    void Press(Vec2 at, int clicks);
    void BeginDrag(Vec2 at);
    void Drag(Vec2 at);
    void Release(Vec2 at, bool wasDrag);
    void Click(const RuntimeItemPtr& item, int clicks);
    bool BeginScroll(Vec2 at);
    void TakeUp(const RuntimeItemPtr& item, Vec2 at);

    void PressPeer(Vec2 at);
    void LetGo();

    PackView& _pack;
    const std::shared_ptr<PulsingSign> _sign; // shared with a drop, which may outlive this object
    const std::shared_ptr<ItemPictures> _pictures;
    std::optional<PackGuide> _guide; // only in the enhanced look
    DragGesture _gesture;
    std::vector<Connection> _listens;
    Ui::HandlerId _wheel = 0;

    RuntimeItemPtr _pressed; // null when the press hit no item
    Vec2 _pressedAt;
    int _clicks = 0;
    bool _isScrolling = false;
    std::optional<ItemDrop> _drag;
    Ui::ElementPtr _ghost;
};

} // namespace Quillmere
