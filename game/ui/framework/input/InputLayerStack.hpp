#pragma once

#include "game/ui/framework/input/IInputLayer.hpp"

namespace Quillmere {

class IScreenInput;

/// Who owns the keys: the topmost exclusive layer, or without one the topmost.
class InputLayerStack final : public IInputLayerStack {
public:
    using LayerPtr = std::shared_ptr<IInputLayer>;

    // The layer stays as long as the connection. One layer stands there once at most.
    Connection Push(ActionLayer layer) override;
    Connection Push(LayerPtr layer) { return Insert(std::move(layer), _layers->size()); }
    /// The travel screen's: whatever opens lies above it.
    Connection PushAtBottom(LayerPtr layer) { return Insert(std::move(layer), 0); }

    /// False when nobody took it.
    bool Dispatch(const UiIntent& intent) const;

    /// Null without layers.
    LayerPtr Target() const;
    LayerPtr Top() const { return _layers->empty() ? nullptr : _layers->back(); }
    /// Of the layer on top, while it is in use and takes keys itself.
    IScreenInput* TopScreen() const;
    bool IsInteractable(const IInputLayer& layer) const;
    /// For people: who owns the keys, the lowest layer first.
    std::string Describe() const;

private:
    using List = std::vector<LayerPtr>;

    Connection Insert(LayerPtr layer, std::size_t place);
    static void Recompute(const List& layers);

    const std::shared_ptr<List> _layers = std::make_shared<List>(); // connections may outlive the stack
};

} // namespace Quillmere
