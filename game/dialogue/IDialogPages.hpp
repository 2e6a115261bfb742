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
using DecoratePanel = std::function<void(Ui::ElementPtr panel, const LayoutHint& area)>;
/// What other screens ask about the dialogue page on the screen, and set for the next one.
class IDialogPanel {
public:
    virtual ~IDialogPanel() = default;

    virtual void ClearDialog() {}
    virtual bool ShowsPage() const { return false; }        // true when the newest page covers the whole screen
    virtual bool PageOverTheWorld() const { return false; } // true while a page covers the world or frames it
    virtual void LetClicksThroughPanel() {}
    /// Lets the player read the newest page to the end, if nobody has waited for it and it is too small for its text.
    /// The last words stay. False, and done at once, when all of them show.
    virtual Task<bool> ReadOnAsync(CancelToken);
    /// Takes the place on which the next page is centred if it has no speaker, in pixels of 1600 x 1200.
    virtual void SetWorldAnchor(std::optional<Vec2>) {}
    virtual void SetActivePalette(std::vector<Rgba>) {} // empty for the default colours
    virtual std::vector<Rgba> ResolvePalette();
    /// Adds an empty box in the entry's style to the host.
    virtual Ui::ElementPtr BuildStyledBox(DialogEntryPtr entry, Ui::ElementPtr host);
    /// Takes a function that gives the picture behind a party member who speaks in a town. An empty picture lets
    /// the room itself show behind him. The function gives nullopt while another screen covers the room.
    virtual void SetSceneSpeakerBackdrop(std::function<std::optional<SlotPicture>()>) {}
};
struct DialogChoice {
    int Value = 0;
    std::string Caption;
    bool WasAsked = false; // the party has asked about this topic before
    bool SaysNo = false;
};
struct DialogPage {
    DialogEntryPtr Entry; // names are filled into its text already
    int Speaker = 0;      // 0: nobody; 1 to 6: a party member; above 6: other people
    std::string SpeakerName;
    std::vector<DialogChoice> Choices; // Escape says no, or picks the last one. Without choices the page is only read
    bool WaitForInput = true;
    bool StaysDrawn = false;     // stays on the screen after the player has read it
    bool IsKnownByHeart = false; // as for an input layer. Only for AcceptOrCancelAsync
    DecoratePanel Decorate;
};
/// Shows the pages of dialogues. When the token is cancelled, a choice returns -1 and other pages throw Cancelled.
class IDialogPages : public IDialogPanel {
public:
    /// Returns the value of the choice that the player picked; -1 for none.
    virtual Task<int> ShowEntryCore(DialogPage page, CancelToken token) = 0;
    virtual Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) = 0;
    /// Called when a dialogue ends or goes on. Removes its last page once the player has read it, unless it stays.
    virtual Task<> PutAwayLastPageAsync(CancelToken) { return {}; }
};

} // namespace Quillmere
