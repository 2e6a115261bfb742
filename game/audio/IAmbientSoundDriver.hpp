#pragma once

namespace Quillmere {

/// Birds, wind and drops. Chapter and zone are the session's, and whether it was day when the party came.
class IAmbientSoundDriver {
public:
    virtual ~IAmbientSoundDriver() = default;

    virtual void EnterZone(bool) {} // whether it is underground
    virtual void LeaveZone() {}
    /// After so many seconds: the number of the sound that begins, else -1.
    virtual int Tick(double) { return -1; }
    virtual void StopPlaying() {}
};

} // namespace Quillmere
