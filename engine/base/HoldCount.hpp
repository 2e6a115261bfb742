#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// Counts the holders of something. Each counts as long as its connection is kept:
///
///     const Connection hidden = _hidings.Begin();
///
/// Assign a new HoldCount to begin at 0: connections of the old one then count no longer.
class HoldCount {
public:
    Connection Begin();

    operator int() const { return *_count; }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0);
};

} // namespace Quillmere
