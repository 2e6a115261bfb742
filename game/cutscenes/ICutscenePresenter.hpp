#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/records/cutscenes/SlotPicture.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// Scripts of a cut-scene that play one after the other, such as the party's way into a town.
struct CutsceneTags {
    std::string Name;              // the .ADS file without its extension
    std::vector<std::string> Seen; // scripts that the player knows: they run first, at once, and unseen
    std::vector<std::string> Tags;
    std::string Backdrop; // empty for none

    /// If set, the last picture stays until this token is cancelled. Cancelling it earlier ends the cut-scene.
    std::optional<CancelToken> HoldUntil;
    std::vector<std::string> Life; // scripts that play while the picture stays
    /// Called when keys go to the screens again, and others may speak: when the scripts are over, or after three
    /// seconds, though something still moves.
    std::function<void()> OnGivenWay;
    /// Called with what the picture says after that: takes down others' words, speaks, and ends when it has. `left`
    /// fires when the picture goes. Empty: it speaks at once.
    using Interruption = std::function<Task<>(std::function<Task<>()> speak, CancelToken left)>;
    Interruption Interrupt;
};

class ICutscenePresenter {
public:
    virtual ~ICutscenePresenter() = default;

    /// An empty screen. Callers push it before PlayCutsceneAsync, and close it afterwards.
    virtual ScreenPtr View() = 0;
    /// Returns false when the cut-scene is missing, or when the player ended it in attract mode.
    virtual Task<bool> PlayCutsceneAsync(std::string name, bool attractMode = false) = 0;
    /// Plays scripts beneath all screens. When the cut-scene is missing, only the backdrop stays; without HoldUntil
    /// nothing is shown, and this returns false.
    /// To replace a held picture, wait for the new one's OnGivenWay, then cancel the old one's HoldUntil.
    virtual Task<bool> PlayCutsceneTagsAsync(CutsceneTags play) = 0;
    /// The picture file and the palette in a slot of the latest cut-scene.
    virtual std::optional<SlotPicture> TryGetSlotResources(int slot) const = 0;
    /// Does the same as Escape: ends the cut-scene, or skips to its last picture if HoldUntil is set.
    virtual void Cancel() = 0;
};

} // namespace Quillmere
