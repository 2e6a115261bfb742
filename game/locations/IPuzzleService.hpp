#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IPuzzleService {
public:
    virtual ~IPuzzleService() = default;

    /// Null unless it was solved. Then the screen goes in the dark, and what the chest holds comes out of it.
    virtual Task<DarknessPtr> RunAsync(int puzzle) = 0;
};

} // namespace Quillmere
