#pragma once

#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

struct GdsScene;

/// What lies over the picture of a room: its hotspots and its sign. It is on no stack, for the travel screen keeps its
/// place there.
class LocationScreen final : public ScreenBase, public IActionHandler {
public:
    /// Whoever answers in a room. Actions are those of GdsSceneInteraction.
    struct Answers {
        std::function<void(int actionId)> Use;
        std::function<Task<>(int actionId)> LookAt;
        std::function<bool(int actionId)> LeavesTheTown; // a touch asks first
    };

    /// Takes the place of the room before, sign included.
    Task<> ShowRoomAsync(std::shared_ptr<const GdsScene> scene, std::vector<int> hotspots, Answers answers);
    /// Nothing answers there any more, and no word on the pointer says so. The sign stays.
    void CloseRoom();
    /// In the place of the one before; null for none.
    void ShowSign(const Ui::ElementPtr& sign);

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

private:
    Answers _answers;
    Ui::ElementPtr _sign;
};

} // namespace Quillmere
