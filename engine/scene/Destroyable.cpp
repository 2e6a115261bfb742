/*
 * Makes the cancel source on demand; one first asked for after the end is cancelled at once.
 */
#include "engine/scene/Destroyable.hpp"

namespace Quillmere {

CancelToken Destroyable::Life()
{
    if (!_life) {
        _life.emplace();
        if (!_isAlive)
            _life->Cancel();
    }
    return _life->Token();
}

void Destroyable::End()
{
    _isAlive = false;
    if (_life)
        _life->Cancel();
}

} // namespace Quillmere
