/*
 * Turns a cancel or a letter typed on the travel screen into a call of one of two callbacks, and
 * keeps a list of widgets interactive only while the layer is active.
 */
#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/input/IInputLayer.hpp"

namespace Quillmere {

/// The travel screen's layer, beneath all others. Arrow keys walk there, instead of moving from button to button.
class TravelLayer final : public IInputLayer {
public:
    TravelLayer(std::string id, std::vector<NavWidget> widgets, std::function<void()> onCancel,
                std::function<void(char32_t)> onAccelerator)
        : _id(std::move(id)), _widgets(std::move(widgets)), _onCancel(std::move(onCancel)),
          _onAccelerator(std::move(onAccelerator))
    {
    }

    void SetWidgets(std::vector<NavWidget> widgets)
    {
        // The new widgets take over the present state, since OnActiveChanged may have come before
        // they were set.
        _widgets = std::move(widgets);
        SetInteractive(_widgets, _isActive);
    }

    std::string Id() const override { return _id; }
    bool IsExclusive() const override { return false; }
    bool HandleIntent(const UiIntent& intent) override
    {
        if (intent.kind == UiIntent::Cancel)
            _onCancel();
        else if (intent.kind == UiIntent::Accelerator)
            _onAccelerator(intent.letter);
        // True also for an intent that called neither callback, such as a move by arrow key; only
        // Skip gives false.
        return intent.kind != UiIntent::Skip;
    }
    void OnActiveChanged(bool isActive) override
    {
        _isActive = isActive;
        SetInteractive(_widgets, isActive);
    }

private:
    const std::string _id;
    std::vector<NavWidget> _widgets;
    const std::function<void()> _onCancel;
    const std::function<void(char32_t)> _onAccelerator;
    bool _isActive = true;
};

} // namespace Quillmere
