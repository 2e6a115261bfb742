#pragma once

namespace Quillmere {

/// What dialogues, triggers and town scenes pass on to each other.
struct GameState {
    int EstablishmentFund = 0; // crowns that the visited inn can still pay, such as to a bard
    bool OpenShopRunsAnInn = false;
    bool HotspotPassRequested = false; // run the triggers around the party after the dialogue
    bool CameraLiftRequested = false;
};

} // namespace Quillmere
