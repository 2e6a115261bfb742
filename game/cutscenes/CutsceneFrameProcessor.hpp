#pragma once

#include "engine/tasks/Pace.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/log/Logger.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"

namespace Quillmere {

/// Runs the frames of one animation and keeps each on the screen for its time.
class CutsceneFrameProcessor final : public OwnsFlows {
public:
    CutsceneFrameProcessor(std::shared_ptr<const AnimationResource> animation, std::shared_ptr<CutsceneState> state)
        : _animation(std::move(animation)), _state(std::move(state))
    {
    }

    /// The frame where a scene begins. None when there is no such scene.
    std::optional<std::size_t> FirstOf(int scene) const;
    /// The frame after the one that was drawn last. None when the scene is over.
    std::optional<std::size_t> Next() const;

    /// Loads the files that the scene needs from this frame on, a few in each frame of the game.
    Task<> PreloadAsync(std::size_t first, CancelToken token) const;

    /// Runs a frame's commands, then shows the frame. After each command, `answer` shows the dialogues it asked for.
    Task<> DrawAsync(std::size_t frame, std::function<Task<>()> answer);
    /// Waits for the rest of the frame's time, which began before its commands. Palette cycles go on meanwhile.
    Task<> HoldAsync(CancelToken token);
    Connection TurnColors();

private:
    const std::shared_ptr<const AnimationResource> _animation;
    const std::shared_ptr<CutsceneState> _state;
    const Logger _logger = Logger::For<CutsceneFrameProcessor>();
    Pace _pace;
    std::size_t _drawn = 0;
    double _begun = 0, _nextTurn = 0; // in game time
};

} // namespace Quillmere
