#pragma once

#include "game/ui/framework/input/GameActions.hpp"

#include <map>

namespace Quillmere {

/// The keys that the player has chosen in place of the usual ones. They hold from start to start.
class InputBindings {
public:
    /// Those that were chosen before hold at once.
    InputBindings(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices);

    Signal<> Changed;

    std::span<const RebindSlot> Slots() const { return _actions->Slots(); }
    /// None for the usual one.
    static std::optional<std::string> Saved(std::string_view id);
    /// A slot of the same group that had the key gets the one that this slot had. Nothing changes when it can't have
    /// it.
    void Set(const RebindSlot& slot, const std::string& path);
    void Reset();

    using Snapshot = std::map<std::string, std::string>; // paths by the slots' ids
    Snapshot Now() const;
    void Restore(const Snapshot& snapshot);
    bool Differs(const Snapshot& snapshot) const;

private:
    bool CanHave(const RebindSlot& slot, const std::string& path) const;
    bool SameKey(const std::string& a, const std::string& b) const;
    static void Apply(const RebindSlot& slot, const std::string& path);
    void Keep();

    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<Devices> _devices;
};

} // namespace Quillmere
