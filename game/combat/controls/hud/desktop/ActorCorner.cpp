/*
 * Shows the acting fighter as a medallion with a name, and the party as smaller coins. Show fills
 * both from the model and Resize sets their sizes. They may come in either order, because
 * _coinSize keeps the last size for coins that Show has yet to make.
 */
#include "game/combat/controls/hud/desktop/ActorCorner.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using namespace HudKit;

ActorCorner::ActorCorner(Ui::Element& parent, const HudNeeds& needs)
    : _mostCoins(static_cast<std::size_t>(needs.Layout.MaxPartyCoins))
{
    const auto column = Add(parent, "ec-desk-medallion-col", "ec-desk-medallion-col");
    _medallion = Coin(*column, "ec-desk-medallion", needs.Resources, "ec-desk-medallion");
    _medallion.Root->SetPicking(Ui::Picking::Position);
    _name = Add<Ui::Label>(*column, "ec-desk-caption", "ec-desk-medallion-name");
    Add<Ui::Label>(*column, "ec-desk-caption--small", "ec-desk-medallion-caption")
        ->SetText(UiTemplates::Format(UiTemplates::HudActing));

    _party = Add(parent, "ec-desk-coins", "ec-desk-coins");
    _coins = Rows<Coin>(_party,
                        [pictures = needs.Resources](Ui::Element& row) { return Coin(row, "ec-desk-coin", pictures); });
}

void ActorCorner::Show(const CombatHudModel& model)
{
    const bool isFoe = model.Hero && model.Hero->IsFoe;
    _medallion.Root->SetClass("ec-desk-medallion--theirs", isFoe);
    _medallion.Show(model.Hero, RingVariant::Ready);
    // The ring is for the party's own fighters: a foe, or nobody acting, gets none.
    _medallion.ShowRing(model.Hero && !isFoe);
    _name->SetText(model.Hero ? model.Hero->Name : std::string());
    // Members beyond the limit are left out: with a limit of 6, a party of 8 shows its first six.
    _coins.Show(std::span(model.Party).first(std::min(model.Party.size(), _mostCoins)),
                [&](Coin& coin, const PartyCoinModel& member) {
                    // A coin made since the last Resize has no size yet.
                    SetSize(*coin.Root, _coinSize, _coinSize);
                    coin.Show(member);
                });
}

void ActorCorner::Resize(float medallion, float coin)
{
    SetSize(*_medallion.Root, medallion, medallion);
    _coinSize = coin;
    for (const Ui::ElementPtr& member : _party->Children())
        SetSize(*member, coin, coin);
}

} // namespace Quillmere
