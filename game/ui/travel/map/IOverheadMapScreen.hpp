#pragma once

#include "engine/tasks/Cancel.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IOverheadMapScreen {
public:
    virtual ~IOverheadMapScreen() = default;

    virtual Task<> OpenAsync() = 0;
    virtual bool IsOpen() const = 0;
    /// Opens the map again if a fight has closed it. Called by the travel screen when no fight is on.
    virtual void ReopenAfterFight() = 0;
    /// Shows the walk along the road from a place of the old world. The caller then puts the party where it belongs. A
    /// map that was opened for the walk closes in the dark, and the caller gets that darkness; else null.
    virtual Task<DarknessPtr> WalkIntoTownAsync(int x, int y, int heading, CancelToken left) = 0;
};

} // namespace Quillmere
