#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IPuzzleService {
public:
    virtual ~IPuzzleService() = default;

    /// Null when the chest stays shut. Else the screen is dark, and the caller lifts the darkness from the open chest.
    virtual Task<DarknessPtr> RunAsync(int puzzle) = 0;
};

} // namespace Quillmere
