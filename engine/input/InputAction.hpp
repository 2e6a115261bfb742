#pragma once

#include "engine/input/Devices.hpp"
#include "engine/tasks/Wait.hpp"

namespace Quillmere {

/// Something that the player can do, such as walking on, by any of the keys and buttons that are bound to it.
///
/// The action is pressed while any of them is: it goes down with the first and up with the last. A path that names
/// nothing stays bound and never fires.
class InputAction {
public:
    explicit InputAction(Devices& devices, std::initializer_list<std::string_view> paths = {});
    InputAction(const InputAction&) = delete;
    InputAction& operator=(const InputAction&) = delete;

    void Bind(std::string_view path);
    /// Binds four keys as one stick. They count as five bindings: the group itself, without a path, then each key.
    void BindKeys(std::string_view up, std::string_view down, std::string_view left, std::string_view right);

    int Count() const { return static_cast<int>(_bindings.size()); }
    const std::string& Default(int binding) const { return _bindings.at(binding).path; }
    /// The path that the player has chosen, else the default.
    const std::string& Path(int binding) const;
    void Override(int binding, std::string path);
    void ClearOverride(int binding);
    bool Binds(Control control) const;

    /// A key that is held while the action is made, bound or enabled has to be pressed anew. A new action is enabled.
    void Enable(bool enabled);
    /// To be called once a frame, after the devices' BeginFrame.
    void Update();

    bool IsPressed() const { return _isPressed; }
    // Both are true for a key that was released and pressed anew within a frame.
    bool WentDown() const { return _wentDown; }
    bool WentUp() const { return _wentUp; }
    /// Where the keys of BindKeys or the sticks point, whichever points further. Keys count at most 1 each way.
    Vec2 Value() const { return _value; }
    /// Likewise, but of several keys of BindKeys only the one counts that was pressed last.
    Vec2 LatestWay() const { return _latestWay; }

private:
    struct Binding {
        std::string path;
        std::optional<std::string> own;
        std::optional<Vec2> direction; // for a key of BindKeys
        long wentDown = 0;             // the frame in which it was pressed last
    };

    void HoldBack(std::string_view path);

    Devices& _devices;
    std::vector<Binding> _bindings;
    std::vector<Control> _heldBefore; // don't count until they are released
    long _heldSince = 0;              // the frame in which `_heldBefore` was noted
    bool _isEnabled = true;
    bool _isPressed = false, _wentDown = false, _wentUp = false;
    Vec2 _value, _latestWay;
};

/// Waits for the key or mouse button that the player wants to bind, and gives its path. `only` limits it to one device.
/// None when the player gives up, such as by Escape, or when the token is cancelled.
Task<std::optional<std::string>> NextControl(std::optional<Device> only, std::shared_ptr<Devices> devices,
                                             CancelToken token = {});

} // namespace Quillmere
