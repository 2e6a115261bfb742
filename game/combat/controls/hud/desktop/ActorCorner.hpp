#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"

namespace Quillmere {

/// The medallion, a large round portrait of the acting fighter, and above it the coins, small portraits of the party.
class ActorCorner {
public:
    ActorCorner(Ui::Element& parent, const HudNeeds& needs);

    void Show(const CombatHudModel& model);
    void Resize(float medallion, float coin);

    const Ui::ElementPtr& Medallion() const { return _medallion.Root; }

private:
    const std::size_t _mostCoins;
    HudKit::Coin _medallion;
    HudKit::LabelPtr _name;
    Ui::ElementPtr _party;
    HudKit::Rows<HudKit::Coin> _coins;
    float _coinSize = 0;
};

} // namespace Quillmere
