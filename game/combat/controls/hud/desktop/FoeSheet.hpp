#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// A sheet in the corner of the desktop display: the list of foes, or all that is known of one fighter.
class FoeSheet {
public:
    FoeSheet(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud);

    void Show(const CombatHudModel& model);

    Ui::ElementPtr Root;

private:
    struct Foe {
        Foe(Ui::Element& parent, ICombatHud& hud);
        void Show(const FoeRowModel& foe);

        Ui::ElementPtr Root;
        HudKit::LabelPtr Letter, Name, Note;
    };
    void ShowList(const CombatHudModel& model);
    void ShowFoe(const CombatHudModel& model, const FoeRowModel& foe);
    void ShowMember(const HeroCardModel& member);

    Ui::ElementPtr _list, _card, _rowBox;
    HudKit::LabelPtr _count, _name, _note;
    HudKit::Rows<Foe> _foes;
    HudKit::Rows<HudKit::Line> _discs;
    HudKit::Rows<HudKit::Pair> _rows, _kit;
};

} // namespace Quillmere
