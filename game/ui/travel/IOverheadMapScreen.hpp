#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IOverheadMapScreen {
public:
    virtual ~IOverheadMapScreen() = default;

    virtual Task<> OpenAsync() = 0;
    virtual bool IsOpen() const = 0;
    /// Shows the walk along the road from a place of the old world. The caller puts the party where it belongs.
    virtual Task<> WalkIntoTownAsync(int x, int y, int heading) = 0;
};

} // namespace Quillmere
