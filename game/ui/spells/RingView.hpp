#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

/// Draws the ring on which the player chooses a spell's power.
class RingView final : public OwnsFlows {
public:
    /// Draws an icon of CastRingLayout on `place`, the element of Positions()[index].
    using Look = std::function<void(Ui::Element& place, int index, int icon)>;

    RingView(Ui::Element& ground, std::shared_ptr<const CastRing> ring, Look look);

    std::span<const RingPosition> Positions() const;
    const std::vector<Ui::ElementPtr>& Places() const { return _places; }

    /// Shows the ring without powers, while no spell is chosen.
    void Rest();
    /// `pointedAt` is the position under the pointer, or -1. `marksChosen` makes the positions before it look chosen.
    void ShowPowers(const PowerRange& powers, int pointedAt, bool marksChosen = false);
    /// Shows how the ring empties and fills again. Stops when `goesOn` returns false.
    Task<> FillAsync(PowerRange powers, std::function<bool()> goesOn);

private:
    void Show(const std::function<int(int position)>& iconOf);

    const std::shared_ptr<const CastRing> _ring;
    const Look _look;
    std::vector<Ui::ElementPtr> _places;
    std::vector<int> _icons;
};

} // namespace Quillmere
