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
    /// afterwards. If the map was closed, it closes again, and the result keeps the window dark. Null if it was open.
    virtual Task<DarknessPtr> WalkIntoTownAsync(int x, int y, int heading, CancelToken left) = 0;
};

} // namespace Quillmere
