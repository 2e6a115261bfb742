#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

class ICombatMenu {
public:
    virtual ~ICombatMenu() = default;

    Signal<int> CommandIssued; // with the action id
    Signal<int> HelpRequested; // with the dialogue
    std::function<bool()> IgnoresButtons;
    virtual void Open() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    virtual void SetCapabilities(bool canShoot, bool canCast) = 0;
    virtual void SetBlank(bool blank) = 0; // only Escape passes
};

} // namespace Quillmere
