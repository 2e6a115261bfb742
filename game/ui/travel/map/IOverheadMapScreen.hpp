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
    /// Shows on the map how the party walks along the road from `x`, `y`. The caller has to set the party's place
    /// afterwards. Opens a closed map for the walk. When it closes again, the window stays dark while the caller keeps
    /// the result. Null when the map was open already.
    virtual Task<DarknessPtr> WalkIntoTownAsync(int x, int y, int heading, CancelToken left) = 0;
};

} // namespace Quillmere
