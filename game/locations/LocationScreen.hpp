#pragma once

#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

struct GdsScene;

/// The hotspots over a room's picture, and the sign with its name. This screen isn't on the navigator's stack: the
/// travel screen stays there meanwhile.
class LocationScreen final : public ScreenBase, public IActionHandler {
public:
    /// What the room does when a place is clicked. GdsSceneInteraction has the action ids.
    struct Answers {
        std::function<void(int actionId)> Use;
        std::function<Task<>(int actionId)> LookAt;
        std::function<bool(int actionId)> IsTheWayOut; // if so, a first tap only tells what the place is
    };

    /// Replaces the hotspots and the sign of the previous room.
    Task<> ShowRoomAsync(std::shared_ptr<const GdsScene> scene, std::vector<int> hotspots, bool hasBackButton,
                         Answers answers);
    /// Takes the hotspots away. The sign stays.
    void CloseRoom();
    /// Null only takes the old sign away.
    void ShowSign(const Ui::ElementPtr& sign);
    /// Does nothing in a room without one.
    void ShowBackButton(bool isShown);

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnCreate() override;
    void OnDisable() override;

private:
    Answers _answers;
    bool _isNew = false; // nobody has used anything in the room yet
    Ui::ElementPtr _sign;
};

} // namespace Quillmere
