#pragma once

#include "game/ui/framework/input/NavigableLayer.hpp"

namespace Quillmere {

/// The travel screen's, below all others. Its arrows walk, so no key moves over its places; only the buttons of a pad
/// do, for a pad has no letters.
class TravelLayer final : public IInputLayer {
public:
    TravelLayer(std::string id, std::vector<NavWidget> widgets, std::shared_ptr<ICursorManager> cursor,
                std::function<void()> onCancel, std::function<void(char32_t)> onAccelerator)
        : _places({.Id = std::move(id)}, std::move(widgets), std::move(cursor)), _onCancel(std::move(onCancel)),
          _onAccelerator(std::move(onAccelerator))
    {
    }

    void SetWidgets(std::vector<NavWidget> widgets) { _places.SetWidgets(std::move(widgets)); }

    std::string Id() const override { return _places.Id(); }
    bool IsExclusive() const override { return false; }
    bool HandleIntent(const UiIntent& intent) override;
    void OnActiveChanged(bool isActive) override { _places.OnActiveChanged(isActive); }

private:
    NavigableLayer _places;
    const std::function<void()> _onCancel;
    const std::function<void(char32_t)> _onAccelerator;
};

} // namespace Quillmere
