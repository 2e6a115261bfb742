#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/cutscenes/SlotPicture.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// Scripts that play one after the other, such as how one enters a town, and what moves there.
struct CutsceneTags {
    std::string Name; // of the .ADS file, without its ending
    std::vector<std::string> Tags;
    std::string Backdrop; // empty for none
    /// Keeps the last picture, and what moves in it, until the token fires. That ends the play wherever it is.
    std::optional<CancelToken> HoldUntil;
    std::function<void()> OnHeld; // the last picture is there, and the keys are free again
};

/// Plays the old game's animations. Each play takes away what it has put up.
class ICutscenePresenter {
public:
    virtual ~ICutscenePresenter() = default;

    /// The screen on which whole scenes play. The flow pushes it first and closes it in the end.
    virtual ScreenPtr View() = 0;
    /// False when it was cut short in attract mode, or is missing.
    virtual Task<bool> PlayCutsceneAsync(std::string name, bool attractMode = false) = 0;
    /// Plays scripts beneath all screens. The play before is seen until the first picture is there: end it only after
    /// that, and there is no gap. False when the scene is missing.
    virtual Task<bool> PlayCutsceneTagsAsync(CutsceneTags play) = 0;
    /// What a slot of the latest play holds.
    virtual std::optional<SlotPicture> TryGetSlotResources(int slot) const = 0;
    /// Does what Escape does: a whole scene ends, and one that holds comes to its last picture at once.
    virtual void Cancel() = 0;
};

} // namespace Quillmere
