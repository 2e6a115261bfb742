/*
 * Ties the widgets that a loader builds to a layer in the input stack. Built leads to Take, which
 * pushes a layer the first time and renews it while it lives; Cleared leads to Drop, which takes
 * it out. The hosts for menus and for travel differ in the layer they push and in its place. They
 * hold their layers weakly, while the connection keeps the layer in the stack.
 */
#include "game/ui/framework/input/LayerHost.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/services/Services.hpp"
#include "game/text/TravelHotkeys.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/input/ScreenInputLayer.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

LayerHost::LayerHost(Services& services)
    : _stack(services.Share<InputLayerStack>()), _cursor(services.Share<ICursorManager>()),
      _keys(services.Share<GameKeys>())
{
}

void LayerHost::OnCreate()
{
    // The object must have a loader, which is used at once.
    _loader = Object().Find<UserInterfaceLoader>();
    _listens.push_back(_loader->Built.Connect([this](const std::vector<NavWidget>& widgets) { Take(widgets); }));
    _listens.push_back(_loader->Cleared.Connect([this] { Drop(); }));
}

void LayerHost::Take(const std::vector<NavWidget>& widgets)
{
    // Renewing keeps the layer's place in the stack; a new push would lay it over others that have
    // opened since.
    if (!_layer.expired())
        return Renew(widgets);
    const auto layer = Push(widgets, _pushed);
    layer->IsInUse = [loader = _loader] { return loader->IsInUse(); };
    // The stack asks this before it hands over a key other than a step. If one of the listed
    // actions has a key that went down, the layer leaves the intent alone.
    layer->LeavesKey = [this] {
        return std::ranges::any_of(LeavesKeysOf, [this](GameAction action) { return _keys->AnyKeyWentDown(action); });
    };
    layer->DoubleClick = DoubleClick;
    _layer = layer;
}

void LayerHost::Drop()
{
    _pushed.End();
    // Forgotten explicitly, so that the next Built pushes a new layer even if someone still holds
    // the old one.
    _layer.reset();
}

bool LayerHost::IsInputActive() const
{
    const auto layer = _layer.lock();
    // The layer is tested first, or a missing layer would match the null target of an empty stack.
    return layer && _stack->Target() == layer;
}

// ---- Menus

std::shared_ptr<IInputLayer> MenuLayerHost::Push(const std::vector<NavWidget>& widgets, Connection& pushed)
{
    IScreenInput* const screen = Object().Find<IScreenInput>();
    const bool isList = Object().Find<IFilePickerSource>() != nullptr; // of saved games, whatever its template says
    // A screen that handles keys itself gets them unsplit, so its widgets must not take the focus
    // as well. `_places` isn't set on this path, which is how Renew tells the two kinds apart.
    if (screen && (isList || _loader->Template().UserInterfaceType == UserInterfaceType::InteractiveScreen)) {
        for (const NavWidget& widget : widgets) {
            if (widget.Element)
                widget.Element->SetFocusable(false);
        }
        const auto layer = std::make_shared<ScreenInputLayer>(Object().name, *screen, _keys);
        layer->MustBeSeen = [isList] { return isList; };
        pushed = _stack->Push(layer);
        return layer;
    }
    constexpr int cancel = 1;
    IActionHandler* const handler = Object().Find<IActionHandler>();
    const auto layer = std::make_shared<NavigableLayer>(
        NavigableLayer::Habits{
            .Id = Object().name,
            .IsExclusive = _capturesExclusively,
            .OnCancel =
                [handler] {
                    if (handler)
                        handler->PrimaryAction(cancel);
                },
            .TrySelectionNav =
                [this](NavDirection way) {
                    // Next and Previous follow the order of the widgets and always try the picker.
                    // The other directions can be claimed by LeavesDirections, and then the picker
                    // doesn't move.
                    const bool isOrder = way == NavDirection::Next || way == NavDirection::Previous;
                    return (!isOrder && LeavesDirections && LeavesDirections()) || _loader->TryMovePickerSelection(way);
                },
            .ActivatesUnderPointer = !_capturesExclusively,
            .OnUnmatchedScancode = [handler](int key) { return handler && handler->OnUnmatchedScancode(key); },
            .HoldsKeys = [this] { return HoldsKeys && HoldsKeys(); },
        },
        widgets, _cursor);
    // Copied as it is at this moment: a later change of the host's member doesn't reach this
    // layer. HoldsKeys, in contrast, is read at each call.
    layer->MustBeSeen = MustBeSeen;
    layer->Question = Question;
    _places = layer;
    pushed = _stack->Push(layer);
    return layer;
}

void MenuLayerHost::Renew(const std::vector<NavWidget>& widgets)
{
    // No navigable layer means that the screen handles keys itself, and newly built widgets must
    // lose their focus again.
    if (SetWidgets(widgets))
        return;
    for (const NavWidget& widget : widgets) {
        if (widget.Element)
            widget.Element->SetFocusable(false);
    }
}

bool MenuLayerHost::SetWidgets(std::vector<NavWidget> widgets)
{
    const auto layer = _places.lock();
    if (layer)
        layer->SetWidgets(std::move(widgets));
    return layer != nullptr;
}

void MenuLayerHost::ReleaseHeldKeys() const
{
    if (const auto layer = _places.lock())
        layer->ReleaseHeldKeys();
}

// ---- The travel screen

std::shared_ptr<IInputLayer> TravelLayerHost::Push(const std::vector<NavWidget>& widgets, Connection& pushed)
{
    constexpr int options = 24;
    IActionHandler* const handler = Object().Find<IActionHandler>();
    const auto run = [handler](int action) {
        // Letters without a travel action end here.
        if (handler && action != TravelHotkeys::NoAction)
            handler->PrimaryAction(action);
    };
    const auto layer = std::make_shared<TravelLayer>(
        Object().name, widgets, [run] { run(options); },
        [run](char32_t letter) { run(TravelHotkeys::ActionFor(letter)); });
    // The second of two quick presses of Escape is meant for what has just closed.
    layer->MustBeSeen = [this] { return _keys->WentDown(GameAction::Cancel); };
    _places = layer;
    // Goes to the bottom whenever it is built, so a menu that is already open stays above it and
    // keeps the keys.
    pushed = _stack->PushAtBottom(layer);
    return layer;
}

void TravelLayerHost::Renew(const std::vector<NavWidget>& widgets)
{
    // Does nothing once the layer is gone.
    if (const auto layer = _places.lock())
        layer->SetWidgets(widgets);
}

} // namespace Quillmere
