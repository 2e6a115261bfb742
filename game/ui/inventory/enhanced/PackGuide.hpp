#pragma once

#include "game/ui/inventory/look/ItemGrid.hpp"

namespace Quillmere {

class PackView;

/// Names in the enhanced look what the pointer is at. While a thing is carried, it marks who has it, who would get it,
/// and on which others it can't be used.
class PackGuide {
public:
    explicit PackGuide(PackView& pack);
    PackGuide(const PackGuide&) = delete;
    ~PackGuide();

    void Carry(const RuntimeItemPtr& item);
    /// The thing is carried over a member's portrait; -1 for nobody's.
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
