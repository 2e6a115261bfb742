#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IPuzzleService {
public:
    virtual ~IPuzzleService() = default;

    /// Asks the riddle that locks a chest. Null when the chest stays shut. When it opens, the screen turns dark, and
    /// the caller has to lift the darkness.
    virtual Task<DarknessPtr> RunAsync(int puzzle) = 0;
};

} // namespace Quillmere
