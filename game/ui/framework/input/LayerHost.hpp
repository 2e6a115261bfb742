#pragma once

#include "engine/scene/Component.hpp"
#include "game/ui/framework/input/NavigableLayer.hpp"
#include "game/ui/framework/input/TravelLayer.hpp"

namespace Quillmere {

enum class GameAction;
class GameKeys;
class ICursorManager;
class InputLayerStack;
class Services;
class UserInterfaceLoader;

/// Lets keys reach the buttons of an old template. Stands on the same object as the template's UserInterfaceLoader.
class LayerHost : public Component {
public:
    explicit LayerHost(Services& services);

    /// Keys that do one of these press no buttons here.
    std::span<const GameAction> LeavesKeysOf;
    /// As for an input layer. May be empty.
    std::function<double()> DoubleClick;
    static constexpr double UsualDoubleClick = 0.5; // from press to press
    bool IsInputActive() const;

    void OnCreate() override;
    void OnDisable() override { Drop(); }

protected:
    virtual std::shared_ptr<IInputLayer> Push(const std::vector<NavWidget>& widgets, Connection& pushed) = 0;
    virtual void Renew(const std::vector<NavWidget>& widgets) = 0;

    const std::shared_ptr<InputLayerStack> _stack;
    const std::shared_ptr<ICursorManager> _cursor;
    const std::shared_ptr<GameKeys> _keys;
    UserInterfaceLoader* _loader = nullptr;

private:
    void Take(const std::vector<NavWidget>& widgets);
    void Drop();

    std::weak_ptr<IInputLayer> _layer;
    Connection _pushed;
    std::vector<Connection> _listens;
};

/// Lets keys lead from button to button. On an InteractiveScreen, and where saved games are listed, the
/// screen's IScreenInput gets all keys instead.
class MenuLayerHost final : public LayerHost {
public:
    MenuLayerHost(Services& services, bool capturesExclusively)
        : LayerHost(services), _capturesExclusively(capturesExclusively)
    {
    }

    /// While this is true, presses are ignored before the player can have seen the screen. May be empty.
    std::function<bool()> MustBeSeen;
    /// As for an input layer. May be empty.
    std::function<int()> Question;
    /// While this is true, keys wait for `ReleaseHeldKeys`.
    std::function<bool()> HoldsKeys;
    void ReleaseHeldKeys() const;
    /// While this is true, arrow keys don't move over the buttons.
    std::function<bool()> LeavesDirections;
    /// Replaces the template's widgets. False on a screen that handles its keys itself.
    bool SetWidgets(std::vector<NavWidget> widgets);

protected:
    std::shared_ptr<IInputLayer> Push(const std::vector<NavWidget>& widgets, Connection& pushed) override;
    void Renew(const std::vector<NavWidget>& widgets) override;

private:
    const bool _capturesExclusively;
    std::weak_ptr<NavigableLayer> _places;
};

class TravelLayerHost final : public LayerHost {
public:
    using LayerHost::LayerHost;

protected:
    std::shared_ptr<IInputLayer> Push(const std::vector<NavWidget>& widgets, Connection& pushed) override;
    void Renew(const std::vector<NavWidget>& widgets) override;

private:
    std::weak_ptr<TravelLayer> _places;
};

} // namespace Quillmere
