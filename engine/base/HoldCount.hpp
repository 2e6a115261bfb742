#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// Counts the living connections that `Begin` has returned:
///
///     const Connection hidden = _hidings.Begin();
///
/// Assign a new HoldCount to return to 0.
class HoldCount {
public:
    Connection Begin();

    operator int() const { return *_count; }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0);
};

} // namespace Quillmere
