/*
 * Holds the input layers in order, bottom first, and hands each intent to a single target. Layers
 * come in through Insert, which gives back a connection that takes the layer out again when it
 * ends; both steps tell all layers whether they are blocked. Dispatch notes which layer heard an
 * intent and in which frame, from which HasAnswered tells whether that layer has lost the keys
 * since.
 */
#include "game/ui/framework/input/InputLayerStack.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/framework/input/ScreenInputLayer.hpp"

namespace Quillmere {

namespace {

// Makes a layer out of plain callbacks. It is always exclusive, so it blocks whatever lies below
// it.
class CallbackLayer final : public IInputLayer {
public:
    explicit CallbackLayer(ActionLayer layer) : _layer(std::move(layer))
    {
        MustBeSeen = [is = _layer.MustBeSeen] { return is; };
    }

    std::string Id() const override { return _layer.Id; }
    bool IsExclusive() const override { return true; }
    bool TakesAnyKey() const override { return _layer.SkipActivates; }
    bool TakesEitherButton() const override { return _layer.EitherButtonSkips; }
    bool OnlyTells() const override { return _layer.AnyIntentActivates; }
    bool CancelSkipsAll() const override { return _layer.CancelSkipsAll && _layer.CancelSkipsAll(); }
    bool IsKnownByHeart() const override { return _layer.IsKnownByHeart; }
    bool HandleIntent(const UiIntent& intent) override
    {
        const ActionLayer layer = _layer; // a copy, since the layer may go while it acts
        // True even without a callback: the intent is used up and does nothing.
        const auto run = [](const std::function<void()>& action) {
            if (action)
                action();
            return true;
        };
        switch (intent.kind) {
        case UiIntent::Activate:
            return run(layer.OnActivate);
        case UiIntent::Cancel:
            return run(layer.OnCancel);
        case UiIntent::MoveFocus:
            // Leaving the switch leads to the last line, where a layer that any intent activates
            // still takes a move or a letter that found no use.
            if (!layer.OnMove)
                break;
            layer.OnMove(intent.direction);
            return true;
        case UiIntent::Accelerator:
            if (!layer.OnAccelerator || !layer.OnAccelerator(intent.letter))
                break;
            return true;
        case UiIntent::Skip:
            // A letter sent along with Skip is tried as a hotkey first. Only if it isn't one does
            // the key skip.
            if (intent.letter != 0 && layer.OnAccelerator && layer.OnAccelerator(intent.letter))
                return true;
            // True in either case, so a Skip counts as used even where skipping does nothing.
            return !layer.SkipActivates || run(layer.OnActivate);
        }
        return layer.AnyIntentActivates && run(layer.OnActivate);
    }

private:
    const ActionLayer _layer;
};

// Only layers above count, not the layer's own exclusiveness. With passive, exclusive, passive
// from the bottom up, just the first is blocked.
bool IsBlocked(const std::vector<InputLayerStack::LayerPtr>& layers, std::size_t place)
{
    return std::any_of(layers.begin() + static_cast<std::ptrdiff_t>(place) + 1, layers.end(),
                       [](const auto& above) { return above->IsExclusive(); });
}

} // namespace

Connection InputLayerStack::Push(ActionLayer layer)
{
    return Push(std::make_shared<CallbackLayer>(std::move(layer)));
}

Connection InputLayerStack::Insert(LayerPtr layer, std::size_t place)
{
    // A layer may be in the stack once only, since the end of one connection erases every entry of
    // it.
    if (std::ranges::find(*_layers, layer) != _layers->end())
        throw Errors::InvalidOperation("Layer already pushed: " + layer->Id());
    _layers->insert(_layers->begin() + static_cast<std::ptrdiff_t>(place), layer);
    Recompute(*_layers);
    // The connection shares the list and the layer, so the layer lives at least until it is taken
    // out.
    return GiveBack([layers = _layers, layer] {
        std::erase(*layers, layer);
        Recompute(*layers);
    });
}

void InputLayerStack::Recompute(const List& layers)
{
    const List all = layers; // a copy, since a layer may change the stack
    // Every layer is told, even if nothing has changed for it, so OnActiveChanged must bear
    // repeats.
    for (std::size_t i = 0; i < all.size(); i++)
        all[i]->OnActiveChanged(!IsBlocked(all, i));
}

auto InputLayerStack::Target() const -> LayerPtr
{
    // Searches from the top down. With a passive layer above an exclusive one, the target is the
    // exclusive one, though Top gives the passive.
    const auto exclusive = std::ranges::find_if(_layers->rbegin(), _layers->rend(), &IInputLayer::IsExclusive,
                                                [](const LayerPtr& layer) -> IInputLayer& { return *layer; });
    return exclusive == _layers->rend() ? Top() : *exclusive;
}

bool InputLayerStack::Dispatch(const UiIntent& intent)
{
    const LayerPtr target = Target();
    if (!target || !target->Hears())
        return false;
    // Relies on the order of NavDirection: whatever is declared before PageUp is a step. Steps
    // reach the target even when it leaves its other keys alone.
    const bool isStep = intent.kind == UiIntent::MoveFocus && intent.direction < NavDirection::PageUp;
    if (!isStep && target->LeavesKey && target->LeavesKey())
        return false;
    // Noted before the layer acts, as it may remove itself meanwhile. The local pointer keeps it
    // alive until it returns.
    _heard = target;
    _heardIn = FrameLoop::Current().Now().frame;
    return target->HandleIntent(intent);
}

bool InputLayerStack::HasAnswered() const
{
    // If a question closes on a key in frame 7 and another layer becomes the target, this holds
    // for the rest of frame 7 and no longer in frame 8.
    return _heardIn == FrameLoop::Current().Now().frame && _heard.lock() != Target();
}

IScreenInput* InputLayerStack::TopScreen() const
{
    // Asks the top layer, not the target, and an empty stack gives null through the cast.
    const auto* const layer = dynamic_cast<const ScreenInputLayer*>(Top().get());
    return layer && layer->Hears() ? &layer->Screen() : nullptr;
}

bool InputLayerStack::IsInteractable(const IInputLayer& layer) const
{
    const auto found = std::ranges::find(*_layers, &layer, &LayerPtr::get);
    // A layer that isn't in the stack can't be used.
    return found != _layers->end() && !IsBlocked(*_layers, static_cast<std::size_t>(found - _layers->begin()));
}

std::string InputLayerStack::Describe() const
{
    const LayerPtr target = Target();
    std::string text =
        fmt::format("INPUT (modal: {}, target: {})\n", target && target->IsExclusive() ? "True" : "False",
                    target ? target->Id() : "(none)");
    if (_layers->empty())
        text += "  (stack empty — nothing owns input)\n";
    // Rows go from the bottom of the stack to its top, so the last row is the top layer.
    for (std::size_t i = 0; i < _layers->size(); i++) {
        const IInputLayer& layer = *(*_layers)[i];
        text += fmt::format("  [{}] {:<28} {:<10} {}{}\n", i, layer.Id(), layer.IsExclusive() ? "Exclusive" : "Passive",
                            IsBlocked(*_layers, i) ? "blocked" : "interactable",
                            &layer == target.get() ? "  <- target" : "");
    }
    return text;
}

} // namespace Quillmere
