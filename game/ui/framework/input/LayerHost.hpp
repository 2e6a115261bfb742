#pragma once

#include "engine/scene/Component.hpp"
#include "game/ui/framework/input/NavigableLayer.hpp"
#include "game/ui/framework/input/TravelLayer.hpp"

namespace Quillmere {

class GameKeys;
class ICursorManager;
class InputLayerStack;
class Services;
class UserInterfaceLoader;

/// Stands beside the loader of an old template, and keeps one layer of keys on the stack while its places are there.
class LayerHost : public Component {
public:
    explicit LayerHost(Services& services);

    /// Whether keys come here now.
    bool IsInputActive() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { Drop(); }

protected:
    virtual std::shared_ptr<IInputLayer> Push(const std::vector<NavWidget>& widgets, Connection& pushed) = 0;
    /// The layer stays, with other places.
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

/// For menus: keys go from place to place. A screen that is an IScreenInput gets them all itself when its template asks
/// for that.
class MenuLayerHost final : public LayerHost {
public:
    MenuLayerHost(Services& services, bool capturesExclusively)
        : LayerHost(services), _capturesExclusively(capturesExclusively)
    {
    }

    bool MustBeSeen = false; // see IInputLayer. Lists of saved games always must
    /// While it says so, keys wait for `ReleaseHeldKeys`.
    std::function<bool()> HoldsKeys;
    void ReleaseHeldKeys() const;
    /// Whether a direction is for another part of the screen now.
    std::function<bool()> LeavesDirections;
    /// In place of the template's. False for a screen that takes its keys itself.
    bool SetWidgets(std::vector<NavWidget> widgets);

protected:
    std::shared_ptr<IInputLayer> Push(const std::vector<NavWidget>& widgets, Connection& pushed) override;
    void Renew(const std::vector<NavWidget>& widgets) override;

private:
    const bool _capturesExclusively;
    std::weak_ptr<NavigableLayer> _places;
};

/// For the travel screen, below all others.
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
