#pragma once

#include "game/ui/framework/input/GameActions.hpp"

#include <map>

namespace Quillmere {

/// Keys that the player has chosen in place of the usual ones. They are stored with his settings.
class InputBindings {
public:
    /// Applies the stored keys.
    InputBindings(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices);

    Signal<> Changed;

    std::span<const RebindSlot> Slots() const { return _actions->Slots(); }
    /// The stored key of a slot. None when the slot has its usual key.
    static std::optional<std::string> Saved(std::string_view id);
    /// Gives the slot a key. If another slot of its group has that key, the two swap theirs. Nothing changes if the
    /// swap would give a mouse action a key of the keyboard.
    void Set(const RebindSlot& slot, const std::string& path);
    void Reset();

    using Snapshot = std::map<std::string, std::string>; // the keys' paths, by the ids of their slots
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
