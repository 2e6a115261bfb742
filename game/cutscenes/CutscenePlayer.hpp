#pragma once

#include "game/cutscenes/CutsceneFrameProcessor.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"

namespace Quillmere {

class IBookScreens;
class ICursorManager;
class IDialogManager;
class IInputLayerStack;
class IScreenFade;

/// Plays an animation, with its sounds, dialogues and books. What it shows disappears with this object. Once it is
/// left, its flows end with Cancelled at their next wait.
class CutscenePlayer final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<IPageCurl> Pages;
        std::shared_ptr<IBookScreens> Books;
        std::shared_ptr<IScreenFade> Fade;
    };
    enum class Kind {
        Whole,   // Escape ends the cut-scene
        Attract, // any key, click or touch ends the cut-scene
        Held     // Escape skips to the last picture, which stays; a click or a touch stops for words
    };
    CutscenePlayer(Needs needs, Kind kind, std::shared_ptr<const AnimationResource> animation,
                   std::shared_ptr<CutsceneState> state);
    ~CutscenePlayer();

    std::optional<std::size_t> FirstOf(int scene) const { return _frames->FirstOf(scene); }
    /// Plays from this frame to the end of its scene.
    Task<> PlaySceneAsync(std::size_t first);
    using PlayScripts = std::function<Task<>(std::vector<std::string> tags)>;
    /// Plays the scripts by `run`. Then the last picture, and what moves in it, shows until HoldUntil is cancelled.
    Task<> PlayTagsAsync(CutsceneTags play, PlayScripts run);
    /// The play whose picture replaces this one. Sounds without an end that both have go on.
    std::weak_ptr<CutscenePlayer> Next;

    /// Does the same as Escape.
    void Cancel();
    bool IsLeft() const { return _leaving.Token().IsCancelled(); }

    CutsceneState& State() { return *_state; }

private:
    Task<> PlayNextFrameAsync();
    /// Whether scenes run through at once, unseen and without words. Escape sets it, too, if the picture will stay.
    void SetHurried(bool isHurried);
    /// Lets others speak and take keys, unless the scene has words that still stand.
    void GiveWay();
    /// Skips what moves, but no words.
    void GoOn();
    /// Runs a wait that Escape can end.
    Task<> Patiently(std::function<Task<>(CancelToken)> wait);
    Task<> AnswerAsync();
    Task<> SpeakAsync(CutsceneDialogRequest request);
    Task<> ShowPageAsync(CutsceneDialogRequest request);
    Task<> TakePageAwayAsync();
    /// Speaks while others may speak, too.
    Task<> InterruptAsync(CutsceneDialogRequest request);
    void StartSounds();
    void TakeWordsBack();

    const Needs _needs;
    const Kind _kind;
    const std::shared_ptr<CutsceneState> _state;
    const std::shared_ptr<CutsceneFrameProcessor> _frames;
    const Logger _logger = Logger::For<CutscenePlayer>();
    Connection _keys, _hiddenCursor;
    CancelSource _leaving, _waits;
    std::optional<std::size_t> _nextFrame; // none when the scene is over and doesn't repeat
    bool _hasSpoken = false;
    bool _followsWords = false; // which came after a picture: whoever skips them by Escape skips on

    // Only for PlayTagsAsync
    CutsceneTags _tags;
    Connection _patience;
    bool _isAlive = false, _hasGivenWay = false;
    bool _stopsForWords = false; // while IsHurried
};

} // namespace Quillmere
