#pragma once

#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

struct GdsScene;

/// The hotspots and the sign over the picture of a room. The navigator doesn't know this screen: the travel screen
/// keeps its place on the stack.
class LocationScreen final : public ScreenBase, public IActionHandler {
public:
    /// How a room answers. Actions are those of GdsSceneInteraction.
    struct Answers {
        std::function<void(int actionId)> Use;
        std::function<Task<>(int actionId)> LookAt;
        std::function<bool(int actionId)> LeavesTheTown; // a finger is asked first
    };

    /// Replaces the room before, sign included.
    Task<> ShowRoomAsync(std::shared_ptr<const GdsScene> scene, std::vector<int> hotspots, Answers answers);
    /// Takes the hotspots away. The sign stays.
    void CloseRoom();
    /// Replaces the sign before; null for none.
    void ShowSign(const Ui::ElementPtr& sign);

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

private:
    Answers _answers;
    Ui::ElementPtr _sign;
};

} // namespace Quillmere
