#pragma once

#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/IInputLayer.hpp"

namespace Quillmere {

/// Passes all keys to a screen that handles them itself. The screen must outlive the layer.
class ScreenInputLayer final : public IInputLayer {
public:
    ScreenInputLayer(std::string id, IScreenInput& screen, std::shared_ptr<GameKeys> keys)
        : _id(std::move(id)), _screen(screen), _keys(std::move(keys))
    {
    }

    IScreenInput& Screen() const { return _screen; }

    std::string Id() const override { return _id; }
    bool IsExclusive() const override { return true; }
    bool IsKnownByHeart() const override { return _screen.IsKnownByHeart(); }
    bool HandleIntent(const UiIntent& intent) override;

private:
    const std::string _id;
    IScreenInput& _screen;
    const std::shared_ptr<GameKeys> _keys;
};

} // namespace Quillmere
