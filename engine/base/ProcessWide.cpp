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
    if (_beforeReset)
        _beforeReset();
    while (_newest) {
        ProcessWideBase& value = *_newest;
        _newest = std::exchange(value._older, nullptr);
        value.Drop();
    }
}

} // namespace Quillmere
