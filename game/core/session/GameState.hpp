#pragma once

namespace Quillmere {

/// What dialogues, triggers and places leave for each other.
struct GameState {
    int EstablishmentFund = 0; // the money of the place that the party is in
    bool OpenShopRunsAnInn = false;
    bool HotspotPassRequested = false; // run the triggers around the party once no dialogue plays
    bool CameraLiftRequested = false;
};

} // namespace Quillmere
