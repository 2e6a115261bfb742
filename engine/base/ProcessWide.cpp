/*
 * Keeps the process-wide values in a linked list, newest first, and empties it on reset.
 */
#include "engine/base/ProcessWide.hpp"

namespace Quillmere {

static constinit ProcessWideBase* _newest = nullptr;
static constinit void (*_beforeReset)() = nullptr;

void ProcessWideBase::Remember()
{
    _older = std::exchange(_newest, this);
}

void BeforeReset(void (*run)())
{
    _beforeReset = run;
}

void ResetProcess()
{
    for (;;) {
        if (_beforeReset)
            _beforeReset(); // again each time: what is dropped may start flows
        if (!_newest)
            return;
        ProcessWideBase& value = *_newest;
        // Unlinked before the drop: a value used again meanwhile can be remembered anew.
        _newest = std::exchange(value._older, nullptr);
        value.Drop();
    }
}

} // namespace Quillmere
