/*
 * Keeps each slot's key in two places at once: as an override on its action and as text in the
 * device's settings. Apply changes both for a single slot, and Set, Reset and Restore call it for
 * as many slots as they need, then end with Keep, which writes the settings out and tells
 * listeners once.
 */
#include "game/ui/framework/input/InputBindings.hpp"

#include "engine/base/Text.hpp"
#include "engine/platform/PreferenceStore.hpp"

namespace Quillmere {

// Keys already stored are found by this exact text, so changing it would lose the player's
// choices.
static std::string StoredAt(std::string_view id)
{
    return fmt::format("input binding {}", id);
}

InputBindings::InputBindings(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices)
    : _actions(std::move(actions)), _devices(std::move(devices))
{
    for (const RebindSlot& slot : Slots()) {
        // A stored key that the slot can't have stays in the settings but isn't used. Nothing is
        // written or signalled here.
        if (const auto path = Saved(slot.Id); path && CanHave(slot, *path))
            slot.Action->Override(slot.Index, *path);
    }
}

std::optional<std::string> InputBindings::Saved(std::string_view id)
{
    auto path = DeviceSettings().Text(StoredAt(id));
    // An empty text counts as no stored key.
    return path && path->empty() ? std::nullopt : path;
}

/// What the mouse does is never left to a key: nothing could be clicked any more.
bool InputBindings::CanHave(const RebindSlot& slot, const std::string& path) const
{
    const auto control = _devices->Find(path);
    // For a mouse slot, a path without a control is refused too. Other slots take any path.
    return !slot.MouseButton || (control && control->device == Device::Mouse);
}

void InputBindings::Apply(const RebindSlot& slot, const std::string& path)
{
    // The usual key is stored as no entry at all, so that Saved gives none for it. The caller must
    // call Keep afterwards.
    if (path == slot.DefaultPath()) {
        slot.Action->ClearOverride(slot.Index);
        DeviceSettings().Delete(StoredAt(slot.Id));
    } else {
        slot.Action->Override(slot.Index, path);
        DeviceSettings().Set(StoredAt(slot.Id), path);
    }
}

void InputBindings::Keep()
{
    DeviceSettings().Flush();
    Changed.Raise();
}

bool InputBindings::SameKey(const std::string& a, const std::string& b) const
{
    const auto control = _devices->Find(a);
    // Two different paths may lead to one control. Paths without a control match only by their
    // text.
    return SameIgnoringCase(a, b) || (control && control == _devices->Find(b));
}

// `slot` must be an element of Slots(), not a copy, since it is told from the others by its
// address. If A has Q and B of the same group has E, giving E to A leaves B with Q.
void InputBindings::Set(const RebindSlot& slot, const std::string& path)
{
    const std::string former = slot.Path(), wanted = path; // `path` may be a slot's own
    const auto losesIt = [&](const RebindSlot& other) {
        return &other != &slot && other.Group == slot.Group && SameKey(other.Path(), wanted);
    };
    // Looks at all slots before the first change, so a refused swap leaves everything as it was.
    if (std::ranges::any_of(Slots(), [&](const auto& other) { return losesIt(other) && !CanHave(other, former); }))
        return;
    for (const RebindSlot& other : Slots()) {
        if (losesIt(other))
            Apply(other, former);
    }
    Apply(slot, wanted);
    Keep();
}

void InputBindings::Reset()
{
    for (const RebindSlot& slot : Slots())
        Apply(slot, std::string(slot.DefaultPath()));
    Keep();
}

auto InputBindings::Now() const -> Snapshot
{
    Snapshot now;
    for (const RebindSlot& slot : Slots())
        now[slot.Id] = slot.Path();
    return now;
}

// Slots that the snapshot lacks keep their keys. No swap is made, since a snapshot from Now holds
// all slots together. Changed is raised even if nothing differed.
void InputBindings::Restore(const Snapshot& snapshot)
{
    for (const RebindSlot& slot : Slots()) {
        if (const auto found = snapshot.find(slot.Id); found != snapshot.end() && found->second != slot.Path())
            Apply(slot, found->second);
    }
    Keep();
}

bool InputBindings::Differs(const Snapshot& snapshot) const
{
    return std::ranges::any_of(Slots(), [&](const RebindSlot& slot) {
        const auto found = snapshot.find(slot.Id);
        // A slot unknown to the snapshot doesn't count as a difference.
        return found != snapshot.end() && found->second != slot.Path();
    });
}

} // namespace Quillmere
