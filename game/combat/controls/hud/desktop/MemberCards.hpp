#pragma once

#include "game/combat/controls/hud/HudKit.hpp"

namespace Quillmere {

/// A page of the fight display: the acting member's abilities and gear, or in a foe's turn the party's health.
class MemberCards {
public:
    explicit MemberCards(Ui::Element& parent);

    void Show(const CombatHudModel& model);

private:
    struct Gear {
        void Show(const std::optional<KitItemModel>& item);

        HudKit::Pair Item;
        HudKit::LabelPtr Stats;
    };
    struct Member {
        explicit Member(Ui::Element& parent);
        void Show(const PartyCoinModel& member);

        Ui::ElementPtr Root;
        HudKit::LabelPtr Name;
        Ui::ElementPtr Stamina, Health;
        HudKit::LabelPtr Value;
    };
    void ShowHero(const HeroCardModel& hero);

    Ui::ElementPtr _hero, _party;
    HudKit::LabelPtr _name;
    HudKit::Rows<HudKit::Line> _chips;
    std::array<HudKit::Pair, 4> _abilities;
    Gear _weapon, _armour;
    HudKit::Rows<Member> _members;
};

} // namespace Quillmere
