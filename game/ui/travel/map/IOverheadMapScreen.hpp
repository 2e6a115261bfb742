#pragma once

#include "engine/tasks/Cancel.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IOverheadMapScreen {
public:
    virtual ~IOverheadMapScreen() = default;

    virtual Task<> OpenAsync() = 0;
    virtual bool IsOpen() const = 0;
    /// Opens it again if a fight has closed it. For the travel screen, once no fight is on.
    virtual void ReopenAfterFight() = 0;
    /// Shows the walk along the road from a place of the old world. The caller puts the party where it belongs. When
    /// the map was opened just for that, it goes in the dark, which it gives back; else null.
    virtual Task<DarknessPtr> WalkIntoTownAsync(int x, int y, int heading, CancelToken left) = 0;
};

} // namespace Quillmere
