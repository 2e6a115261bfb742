/*
 * Keeps a ring view for each portrait that exists and refreshes them in the late update of every
 * frame, so that a change of the player's option takes effect while the screen is open.
 */
#include "game/ui/travel/pieces/PortraitRingSet.hpp"

#include "game/options/GameOptions.hpp"

namespace Quillmere {

PortraitRingSet::PortraitRingSet(std::shared_ptr<GameSession> session, std::vector<Ui::ElementPtr> heads)
    : _session(std::move(session)), _heads(std::move(heads)),
      _frame(FrameLoop::Current().Each(FramePhase::LateUpdate, [this] { Refresh(); }))
{
    Refresh();
}

void PortraitRingSet::Refresh()
{
    if (!GameOptions::IsOn(EnhancedFeature::PortraitRings)) {
        // Destroying the views also gives the heads their portrait look back.
        _rings.clear();
        return;
    }
    if (_rings.empty()) {
        for (std::size_t i = 0; i < _heads.size(); i++) {
            // A null head is skipped, but i still counts it, so later rings keep their place in
            // the party.
            if (_heads[i])
                _rings.push_back(std::make_unique<PortraitRingView>(_session, _heads[i], i));
        }
    }
    for (const auto& ring : _rings)
        ring->Refresh();
}

} // namespace Quillmere
