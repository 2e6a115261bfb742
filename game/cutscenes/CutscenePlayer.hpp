#pragma once

#include "game/cutscenes/CutsceneFrameProcessor.hpp"

#include <set>

namespace Quillmere {

class IBookScreens;
class ICursorManager;
class IDialogManager;
class IInputLayerStack;

/// One play of an animation. Others do what its frames ask for: sounds, words and books. All that it has put up goes
/// with it. Once it is left, its flows end at their next wait, by Cancelled.
class CutscenePlayer final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<IPageCurl> Pages;
        std::shared_ptr<IBookScreens> Books;
    };
    enum class Kind {
        Whole,   // Escape leaves the play
        Attract, // any key, click or touch leaves it
        Held     // Escape leads to the last picture at once, which stays
    };
    CutscenePlayer(Needs needs, Kind kind, std::shared_ptr<const AnimationResource> animation,
                   std::shared_ptr<CutsceneState> state);
    ~CutscenePlayer();

    /// The frame where a scene begins. None when it isn't there.
    std::optional<std::size_t> FirstOf(int scene) const { return _frames->FirstOf(scene); }
    /// Plays from this frame to the end of its scene.
    Task<> PlaySceneAsync(std::size_t first);
    /// Keeps the last picture and what moves in it. The keys are free from now on.
    Task<> HoldAsync(std::function<void()> onHeld);

    /// Does what Escape does.
    void Cancel();
    void Leave();
    bool IsLeft() const { return _leaving.Token().IsCancelled(); }

    CutsceneState& State() { return *_state; }

private:
    Task<> PlayFrameAsync(std::size_t frame);
    /// A wait that Escape may end.
    Task<> Patiently(std::function<Task<>(CancelToken)> wait);
    Task<> AnswerAsync();
    Task<> SpeakAsync(CutsceneDialogRequest request);
    void StartSounds();
    void TakeWordsBack();

    const Needs _needs;
    const Kind _kind;
    const std::shared_ptr<CutsceneState> _state;
    const std::shared_ptr<CutsceneFrameProcessor> _frames;
    const Logger _logger = Logger::For<CutscenePlayer>();
    Connection _keys, _hiddenCursor;
    CancelSource _leaving, _waits;
    bool _isHeld = false, _hasSpoken = false;
    std::set<std::string> _loops;            // sounds without an end of their own
    std::optional<std::size_t> _comesBackTo; // the frame from which the last scene goes round
};

} // namespace Quillmere
