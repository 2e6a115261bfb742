#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

/// The ring of powers. It empties and fills again when a spell is chosen.
class RingView final : public OwnsFlows {
public:
    /// Gives a place the look and the size of an icon, see CastRingLayout.
    using Look = std::function<void(Ui::Element& place, int index, int icon)>;

    RingView(Ui::Element& ground, std::shared_ptr<const CastRing> ring, Look look);

    std::span<const RingPosition> Positions() const;
    const std::vector<Ui::ElementPtr>& Places() const { return _places; }

    void Rest();
    /// `pointedAt` may be -1. The places before it may look chosen.
    void ShowPowers(const PowerRange& powers, int pointedAt, bool marksChosen = false);
    /// Ends early when `goesOn` says no.
    Task<> FillAsync(PowerRange powers, std::function<bool()> goesOn);

private:
    void Show(const std::function<int(int position)>& iconOf);

    const std::shared_ptr<const CastRing> _ring;
    const Look _look;
    std::vector<Ui::ElementPtr> _places;
    std::vector<int> _icons; // of the places, as they show
};

} // namespace Quillmere
