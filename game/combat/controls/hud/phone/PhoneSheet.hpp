#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"

namespace Quillmere {

/// A sheet with the acting member's abilities and gear.
class PhoneSheet {
public:
    PhoneSheet(Ui::Element& parent, const HudNeeds& needs);

    /// Opens or closes the sheet. It never opens for a foe.
    void Toggle(const std::optional<HeroCardModel>& actor);
    void Close();
    void Show(const std::optional<HeroCardModel>& actor);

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
