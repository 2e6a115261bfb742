#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"

namespace Quillmere {

/// The top row of fights on phones: the acting fighter, the rest of the party, and a sentence about the turn.
class PhoneTopRow {
public:
    PhoneTopRow(Ui::Element& parent, const HudNeeds& needs);

    void Show(const CombatHudModel& model);

    const Ui::ElementPtr& HeroChip() const { return _chip; }

private:
    void ShowOthers(const std::vector<PartyCoinModel>& party);
    void ShowSentence(const CombatHudModel& model);

    const int _mostCoins;
    Ui::ElementPtr _chip;
    HudKit::Coin _face;
    HudKit::LabelPtr _name, _line;
    HudKit::Rows<HudKit::Coin> _others;
    HudKit::LabelPtr _allies, _sentence, _note;
};

} // namespace Quillmere
