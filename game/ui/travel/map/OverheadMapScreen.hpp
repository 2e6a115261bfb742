/*
 * Declares the map screen, which shares its walking and its pieces with the road screen and takes
 * the keys itself. Construct must come before the first opening, because the methods read `_needs`
 * without a check. The view is built anew for each opening and dropped in OnDisable.
 */
#pragma once

#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/travel/RoadScreen.hpp"
#include "game/ui/travel/map/IOverheadMapScreen.hpp"
#include "game/ui/travel/map/MapView.hpp"
#include "game/world/model/rules/MapRules.hpp"

namespace Quillmere {

class ZoneScene;

/// The map from above. The player leads the party there as on the travel screen.
class OverheadMapScreen final : public RoadScreen, public IOverheadMapScreen, public IScreenInput {
public:
    // `Road` also goes to the base class, through Use. `View` is copied into each new MapView, so
    // it must stay here for the next opening.
    struct Needs {
        RoadScreen::Needs Road;
        MapView::Needs View;
        std::shared_ptr<IScreenFade> Fade;
    };
    OverheadMapScreen();
    ~OverheadMapScreen() override;
    void Construct(Needs needs);

    Task<> OpenAsync() override;
    // Turns false once the screen is disabled, which also ends the loop in WalkAsync.
    bool IsOpen() const override { return IsActiveAndEnabled(); }
    void ReopenAfterFight() override;
    Task<DarknessPtr> WalkIntoTownAsync(int x, int y, int heading, CancelToken left) override;

    void PrimaryAction(int place) override;
    Task<> SecondaryAction(int place) override;

    bool WantsText() const override { return false; }
    bool OnDirection(NavDirection direction, bool ctrl) override;
    bool OnTab(bool) override { return false; }
    // Letters are hotkeys here: those with an action run through PrimaryAction, like a click on a
    // button.
    void OnText(char32_t letter) override;
    void OnEdit(EditKey) override {}
    void OnSubmit() override {}
    void OnCancel() override;

    void OnDisable() override;
    void Update() override;
    void LateUpdate() override;

protected:
    void BuildWhileHidden() override;
    std::map<int, bool> CanBeUsed() const override;

private:
    void Close();
    void GiveWay();
    void WatchCheatKey(bool hasKeys);
    void Zoom(LocalMapScreen::MapAction action);
    void ZoomInRange(int step);
    void OnWheel(Ui::Wheel& wheel);
    Task<> WalkAsync(int x, int y, int heading, CancelToken left);

    std::optional<Needs> _needs;
    // Weak, so that remembering the zone doesn't keep it alive.
    std::weak_ptr<ZoneScene> _closedIn;    // the zone in which a fight has closed the map
    // Unset unless the cheat key is being held.
    std::optional<double> _cheatHeldSince; // in real seconds
    std::unique_ptr<MapView> _view;        // null while the screen is closed
};

} // namespace Quillmere
