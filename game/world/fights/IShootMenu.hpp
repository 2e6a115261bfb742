/*
 * Lets a caller open a menu over eight counts by kind, and hear through signals whether the player
 * chose a kind, cancelled or asked for help.
 */
#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

class IShootMenu {
public:
    virtual ~IShootMenu() = default;

    Signal<int> QuarrelChosen; // with its kind
    Signal<> Cancelled;
    Signal<int> HelpRequested;
    virtual void Open(std::array<int, 8> countsByKind, int page) = 0;
    virtual void OpenForAutoResolve() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    virtual int HoveredActionId() const = 0; // -1 for none
};

} // namespace Quillmere
