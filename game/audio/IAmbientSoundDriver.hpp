#pragma once

namespace Quillmere {

/// Plays birds, wind and dripping water at random moments while the party travels.
class IAmbientSoundDriver {
public:
    virtual ~IAmbientSoundDriver() = default;

    virtual void EnterZone(bool) {} // true for an underground zone
    virtual void LeaveZone() {}
    /// Takes the seconds since the last call. Returns the number of the sound that begins; -1 for none.
    virtual int Tick(double) { return -1; }
    virtual void StopPlaying() {}
};

} // namespace Quillmere
