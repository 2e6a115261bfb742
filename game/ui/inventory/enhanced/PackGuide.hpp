#pragma once

#include "game/ui/inventory/look/ItemGrid.hpp"

namespace Quillmere {

class PackView;

/// Hints of the enhanced look: the name of the item under the pointer and, during a drag, who and what can take it.
class PackGuide {
public:
    explicit PackGuide(PackView& pack);
    PackGuide(const PackGuide&) = delete;
    ~PackGuide();

    void Carry(const RuntimeItemPtr& item);
    /// Call it when the dragged item comes over a member's portrait, and with -1 when it has left the portraits.
    void CarryOver(int member);
    void Drop();

private:
    void Name(Vec2 panel);
    void Shade(const Ui::ElementPtr& element, std::string_view shape = {});

    PackView& _pack;
    std::vector<Ui::HandlerId> _listens;
    std::vector<Ui::ElementPtr> _shades;
    int _holder = -1, _over = -1;
    bool _isCarrying = false;
};

} // namespace Quillmere
