#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// How many hold something at this moment. Each counts as long as its connection is kept:
///
///     const Connection playing = session->Talk.DialogsPlaying.Begin();
///
/// An empty one in its place begins at none, whatever still ends of the one before.
class HoldCount {
public:
    Connection Begin();

    operator int() const { return *_count; }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0);
};

} // namespace Quillmere
