#pragma once

#include "game/ui/framework/input/IInputLayer.hpp"

namespace Quillmere {

class IScreenInput;

/// Decides which layer gets the keys: the topmost exclusive one or, when none is exclusive, the topmost.
class InputLayerStack final : public IInputLayerStack {
public:
    using LayerPtr = std::shared_ptr<IInputLayer>;

    Connection Push(ActionLayer layer) override;
    Connection Push(LayerPtr layer) { return Insert(std::move(layer), _layers->size()); }
    Connection PushAtBottom(LayerPtr layer) { return Insert(std::move(layer), 0); }

    /// False when no layer has used the intent.
    bool Dispatch(const UiIntent& intent);
    /// Whether the layer that got this frame's key has lost the keys since, like a question that has been answered.
    bool HasAnswered() const;

    /// The layer that gets the keys. Null when the stack is empty.
    LayerPtr Target() const;
    LayerPtr Top() const { return _layers->empty() ? nullptr : _layers->back(); }
    /// The top layer's screen, if it handles keys itself and can be used now. Else null.
    IScreenInput* TopScreen() const;
    bool IsInteractable(const IInputLayer& layer) const;
    std::string Describe() const;

private:
    using List = std::vector<LayerPtr>;

    Connection Insert(LayerPtr layer, std::size_t place);
    static void Recompute(const List& layers);

    const std::shared_ptr<List> _layers = std::make_shared<List>(); // connections may outlive the stack
    std::weak_ptr<IInputLayer> _heard;                              // the layer that got the latest key
    long _heardIn = -1;                                             // the frame in which it did
};

} // namespace Quillmere
