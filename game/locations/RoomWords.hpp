#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/locations/LocationTools.hpp"

namespace Quillmere {

/// The words of a room: its sign, a description below the picture, and what a closer look says.
class RoomWords final : public OwnsFlows {
public:
    /// Nothing is written after `left` has fired.
    RoomWords(std::shared_ptr<const LocationTools> tools, CancelToken left)
        : _tools(std::move(tools)), _left(std::move(left))
    {
    }

    /// Shows the room's description and its sign. Only the first time, its sounds are heard. Dialogue 0 shows nothing.
    Task<> DescribeAsync(int dialog);
    /// Shows what a closer look tells, until the player has read it.
    Task<> LookCloserAsync(int dialog) const;
    void Clear() const;
    void TakeSignDown() const;

private:
    Task<> DismissAsync() const;

    const std::shared_ptr<const LocationTools> _tools;
    const CancelToken _left;
    bool _isHeard = false; // the description
};

} // namespace Quillmere
