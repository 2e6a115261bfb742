#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/cutscenes/SlotPicture.hpp"

namespace Quillmere {

struct DialogEntry;
struct DialogPlay;
struct LayoutHint;

using DialogPlayPtr = std::shared_ptr<const DialogPlay>;
using DialogEntryPtr = std::shared_ptr<const DialogEntry>;
using DecoratePanel = std::function<void(Ui::ElementPtr panel, const LayoutHint& canonical)>;
/// What other screens ask about the page that shows, and set for the next one.
class IDialogPanel {
public:
    virtual ~IDialogPanel() = default;

    virtual void ClearDialog() {}
    virtual bool ShowsPage() const { return false; }        // one that hides all beneath it
    virtual bool PageOverTheWorld() const { return false; } // one behind which the world is hidden
    virtual void LetClicksThroughPanel() {}
    virtual void SetWorldAnchor(std::optional<Vec2>) {} // canonical: the middle of the next page, if nobody speaks
    virtual void SetActivePalette(std::vector<Rgba>) {} // empty: the usual pens
    virtual Task<std::vector<Rgba>> ResolvePaletteAsync();
    /// An empty box in an entry's style, inside the host.
    virtual Task<Ui::ElementPtr> BuildStyledBoxAsync(DialogEntryPtr entry, Ui::ElementPtr host);
    /// What stands behind a party member who speaks in a town: without a name, the room itself. None while the room
    /// can't be seen.
    virtual void SetSceneSpeakerBackdrop(std::function<std::optional<SlotPicture>()>) {}
};
struct DialogChoice {
    int Value = 0;
    std::string Caption;
    bool WasAsked = false; // the party knows what is said to this
};
struct DialogPage {
    DialogEntryPtr Entry; // its text filled in
    int Speaker = 0;      // 0: nobody; 1 to 6: a party member
    std::string SpeakerName;
    std::vector<DialogChoice> Choices; // Escape picks the last one; empty: the page is only read
    bool WaitForInput = true;
    bool StaysDrawn = false; // after it was read
    DecoratePanel Decorate;
};
/// Shows what dialogues say. When the token fires, a choice gives -1 and a page throws Cancelled.
class IDialogPages : public IDialogPanel {
public:
    /// The value of the choice that was picked; -1 for none.
    virtual Task<int> ShowEntryCore(DialogPage page, CancelToken token) = 0;
    virtual Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) = 0;
    /// Ends a talk: takes its last page away, once the player has read it.
    virtual Task<> PutAwayLastPageAsync(CancelToken) { return {}; }
};

} // namespace Quillmere
