#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/fights/RingVariant.hpp"
#include "game/ui/travel/pieces/PortraitRing.hpp"

namespace Quillmere {

class GameSession;

/// A ring round the head of a party member: an arc for stamina, one for health, and a dot for each condition. Fights
/// use the same ring without the dots: a coin, with a badge for who has acted.
///
/// Classes and sizes are in base.css: a head becomes a coin wherever it stands.
class PortraitRingView {
public:
    /// For the member at this place in the party.
    PortraitRingView(std::shared_ptr<GameSession> session, Ui::ElementPtr head, std::size_t slot);
    PortraitRingView(const PortraitRingView&) = delete;
    ~PortraitRingView();

    /// Once a frame.
    void Refresh();

    /// Makes a coin of an element. Gives the ring, which may be hidden.
    static Ui::ElementPtr Coin(Ui::Element& head);
    /// Costs nothing while nothing changes.
    static void SetCoin(Ui::Element& head, PortraitRing::Shares shares, RingVariant variant);

private:
    void ShowConditions(int character);

    const std::shared_ptr<GameSession> _session;
    const Ui::ElementPtr _head, _ring, _dots;
    const std::size_t _slot;
    unsigned _conditions = 0; // a bit for each
};

} // namespace Quillmere
