#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/cutscenes/SlotPicture.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

struct CutsceneTags {
    std::string Name; // of the .ADS file, without its ending
    std::vector<std::string> Tags;
    std::string Backdrop;                 // empty for none
    std::optional<CancelToken> HoldUntil; // keeps the last picture until it fires
    std::function<void()> OnHeld;
};
class ICutscenePresenter {
public:
    virtual ~ICutscenePresenter() = default;

    /// The screen on which whole scenes play. The flow pushes it first and closes it in the end.
    virtual ScreenPtr View() = 0;
    /// False when it was cut short in attract mode, or is missing.
    virtual Task<bool> PlayCutsceneAsync(std::string name, bool attractMode = false) = 0;
    /// Plays scripts over whatever shows, and takes them away itself. False when the scene is missing.
    virtual Task<bool> PlayCutsceneTagsAsync(CutsceneTags play) = 0;
    virtual std::optional<SlotPicture> TryGetSlotResources(int slot) const = 0;
    virtual void Cancel() = 0;
};

} // namespace Quillmere
