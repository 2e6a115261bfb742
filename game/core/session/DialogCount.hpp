#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// How many dialogues play. Each counts as long as its connection is kept:
///
///     const Connection playing = session->Talk.DialogsPlaying.Begin();
///
/// Another game begins with none, whatever still ends of the one before.
class DialogCount {
public:
    Connection Begin();

    operator int() const { return *_count; }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0);
};

} // namespace Quillmere
