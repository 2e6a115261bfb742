#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IPuzzleService {
public:
    virtual ~IPuzzleService() = default;

    /// Shows the riddle of a chest. When the player has solved it, the screen is dark at the end, and the caller lifts
    /// the darkness from the open chest. Null when the chest stays shut.
    virtual Task<DarknessPtr> RunAsync(int puzzle) = 0;
};

} // namespace Quillmere
