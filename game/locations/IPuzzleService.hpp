#pragma once

#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

class IPuzzleService {
public:
    virtual ~IPuzzleService() = default;

    /// Null unless the riddle was solved. The chest's goods come out of the darkness in which the riddle went.
    virtual Task<DarknessPtr> RunAsync(int puzzle) = 0;
};

} // namespace Quillmere
