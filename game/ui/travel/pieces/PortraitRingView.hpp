#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/fights/RingVariant.hpp"
#include "game/ui/travel/pieces/PortraitRing.hpp"

namespace Quillmere {

class GameSession;

/// A ring around a member's portrait: an arc for stamina, one for health, and a dot for each condition. Fights use
/// coins instead: portraits whose rings have no dots.
class PortraitRingView {
public:
    /// `slot` is the member's place in the party.
    PortraitRingView(std::shared_ptr<GameSession> session, Ui::ElementPtr head, std::size_t slot);
    PortraitRingView(const PortraitRingView&) = delete;
    ~PortraitRingView();

    void Refresh();

    /// Turns a portrait into a coin. Returns the ring, which the caller may hide.
    static Ui::ElementPtr Coin(Ui::Element& head);
    /// Updates a coin. Cheap when nothing has changed.
    static void SetCoin(Ui::Element& head, PortraitRing::Shares shares, RingVariant variant);

private:
    void ShowConditions(int character);

    const std::shared_ptr<GameSession> _session;
    const Ui::ElementPtr _head, _ring, _dots;
    const std::size_t _slot;
    unsigned _conditions = 0; // the conditions that show, a bit for each
};

} // namespace Quillmere
