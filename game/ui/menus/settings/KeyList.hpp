#pragma once

#include "engine/tasks/Cancel.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/menus/MenuRows.hpp"

namespace Quillmere {

/// Lists the keys that the player may change, and waits for a new one. A new key works at once.
class KeyList final : public OwnsFlows {
public:
    KeyList(std::shared_ptr<InputBindings> keys, std::shared_ptr<Devices> devices, std::shared_ptr<MenuRows> rows)
        : _keys(std::move(keys)), _devices(std::move(devices)), _rows(std::move(rows))
    {
    }

    void AddTo(Ui::Element& page, std::string_view name);
    /// Returns a text such as "Forward: W". Unused.
    std::string ControlText(const RebindSlot& slot, bool isWaiting) const;
    /// Ends the wait for a new key.
    void Stop() { _stop.Cancel(); }

private:
    void AddSlot(Ui::Element& list, std::size_t slot);
    std::string KeyText(const RebindSlot& slot, bool isWaiting) const;
    Task<> ChangeAsync(std::size_t slot);

    const std::shared_ptr<InputBindings> _keys;
    const std::shared_ptr<Devices> _devices;
    const std::shared_ptr<MenuRows> _rows;
    CancelSource _stop;
    std::optional<std::size_t> _waiting;
};

} // namespace Quillmere
