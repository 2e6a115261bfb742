/*
 * Declares the travel screen, which joins the road screen's movement and buttons with fights,
 * mouse look, camera lifts and floating texts. Its state has two lifetimes: the services and
 * helpers set by Construct stay, while the contents of _showing last from BuildWhileHidden to
 * OnDisable. Input handlers and the frame methods share both.
 */
#pragma once

#include "game/ui/travel/ITravelScreen.hpp"
#include "game/ui/travel/LookAbout.hpp"
#include "game/ui/travel/PartyDownExit.hpp"
#include "game/ui/travel/RoadScreen.hpp"
#include "game/ui/travel/fight/EnhancedFightView.hpp"
#include "game/ui/travel/fight/OldFightFrame.hpp"
#include "game/ui/travel/fight/OldFightTouch.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"

namespace Quillmere {

class BookmarkFlow;
class CameraLift;
class FloatingTexts;
class IAmbientSoundDriver;
class IMenuSoundService;
class IOverheadMapScreen;
class ISpellScreens;
class WorldInteractionController;

/// The travel screen, on which the player explores the world. Its Update moves the world on in each frame.
class InGameScreen final : public RoadScreen, public ITravelScreen {
public:
    struct Needs {
        RoadScreen::Needs Road;
        std::shared_ptr<IAmbientSoundDriver> Ambient;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<WorldInteractionController> Clicks;
        std::shared_ptr<FloatingTexts> Texts;
        std::shared_ptr<BookmarkFlow> Bookmarks;
        std::shared_ptr<ISpellScreens> Spells;
        std::shared_ptr<IOverheadMapScreen> Map;
        std::function<ScreenPtr()> Menu;
        LookAbout::Needs Look;
        OldFightFrame::Needs FightLook;
        EnhancedFightView::Needs FightDisplay;
        OldFightTouch::Needs FightFingers;
    };
    InGameScreen();
    ~InGameScreen() override;
    void Construct(Needs needs);

    void FloatText(FloatingText text) override;

    void PrimaryAction(int place) override;
    Task<> SecondaryAction(int place) override;

    void OnDisable() override;
    void Update() override;
    void LateUpdate() override;

protected:
    void BuildWhileHidden() override;
    // A lift blocks walking even while the party is led. Update uses the answer for the mouse look
    // and for ServeWorld.
    bool MayWalk() const override { return !_lift && IsLed(); }
    std::map<int, bool> CanBeUsed() const override;

private:
    bool Takes(int place) const;
    bool IsOldFightWithButtons() const; // for fingers
    void RefreshDisplay(bool hasKeys);
    void RefreshFight();
    void TakeHold();
    void ClickWorld(bool isPrimary);
    void Lift(double seconds, bool mayBegin);
    void OpenCheats();
    Task<> CastAsync();

    // These are optional because the constructor takes no arguments. Construct fills them, and the
    // other methods use them without a check.
    std::optional<Needs> _needs;
    std::optional<LookAbout> _look;
    std::optional<OldFightTouch> _fingers;
    std::shared_ptr<PartyDownExit> _exit;

    // Members are destroyed from last to first, so the button connections and the fight views go
    // before the stage and the world picture that they were built on. Keep that order when adding
    // one.
    struct Showing {
        WorldPicture World;
        Connection Spells;
        Ui::ElementPtr Stage;
        // Null when the old template has no entry for the world.
        std::unique_ptr<OldFightFrame> Fight;
        std::unique_ptr<EnhancedFightView> NewFight;
        std::vector<Connection> FightButtons;
    };
    std::optional<Showing> _showing;
    // Set only while the camera is being raised; its presence is what MayWalk tests.
    std::unique_ptr<CameraLift> _lift;
};

} // namespace Quillmere
