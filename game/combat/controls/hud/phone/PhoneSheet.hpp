#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"

namespace Quillmere {

/// All about the member who acts, as long as it is open.
class PhoneSheet {
public:
    PhoneSheet(Ui::Element& parent, const HudNeeds& needs);

    /// A foe has none.
    void Open(bool isOpen, const std::optional<HeroCardModel>& hero);
    bool IsOpen() const { return _isOpen; }

private:
    struct Gear {
        explicit Gear(Ui::Element& parent);

        Ui::ElementPtr Root;
        HudKit::LabelPtr Name, Stats;
    };

    bool _isOpen = false;
    Ui::ElementPtr _sheet;
    std::shared_ptr<ArchiveImage> _head;
    std::array<HudKit::Pair, 4> _abilities;
    HudKit::LabelPtr _conditions;
    HudKit::Rows<Gear> _kit;
};

} // namespace Quillmere
