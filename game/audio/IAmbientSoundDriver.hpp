#pragma once

namespace Quillmere {

/// Birds, wind and drops. Chapter, zone and hour are the session's.
class IAmbientSoundDriver {
public:
    virtual ~IAmbientSoundDriver() = default;

    virtual void EnterZone(bool) {} // whether it is underground
    virtual void LeaveZone() {}
    virtual void Tick(double) {} // seconds
    virtual void StopPlaying() {}
};

} // namespace Quillmere
