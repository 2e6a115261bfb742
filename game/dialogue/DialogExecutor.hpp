#pragma once

#include "game/dialogue/DialogActions.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/DialogTime.hpp"
#include "game/dialogue/rules/DialogBranchWalker.hpp"

namespace Quillmere {

/// Finds what a dialogue says next, and does what the entries on the way ask for.
///
/// Most entries have no text: they act and branch. Each step gives the next play with something to show; null is the
/// end, or no such dialogue.
class DialogExecutor final : public OwnsFlows {
public:
    static constexpr int ChapterSetupDialogId = 2000023;

    DialogExecutor(std::shared_ptr<GameSession> session, std::shared_ptr<DialogResourceLoader> resources,
                   std::shared_ptr<DialogMusic> music, DialogSubActions::FindEncounters encounters);

    Task<DialogPlayPtr> ResolvePlayAsync(int id);
    /// A play of one entry, which is shown by itself.
    DialogPlayPtr PlayOf(DialogEntryPtr entry) const;
    /// Goes on after a page that was read.
    Task<DialogPlayPtr> NextLineAsync(DialogPlayPtr play);
    /// Follows an answer. The conditions of its branch don't count any more.
    Task<DialogPlayPtr> FollowChoiceAsync(DialogPlayPtr play, int branchIndex);
    /// Goes on with the entry that was pushed last. A fallback is a dialogue that takes its place.
    Task<DialogPlayPtr> ResumePushedAsync(DialogPlayPtr play, std::optional<int> fallbackId = {});

    /// Arranges the party for a chapter, unseen.
    Task<> RunChapterSetupAsync(int chapter);

private:
    class Walk;
    using Play = std::shared_ptr<DialogPlay>; // isn't shown yet, and may be changed

    Conditions::GlobalReader Story() const;
    Task<DialogFilePtr> LoadDialogAsync(int id);
    /// Puts a dialogue's beginning into the play. False when there is none.
    Task<bool> EnterAsync(Play play, std::string key);
    /// Walks on from the play's entry, also into other files.
    Task<DialogPlayPtr> WalkFromAsync(Play play, int fromId);
    /// Goes on where an entry without text names another dialogue by its number.
    Task<> FollowIdTargetsAsync(Play play, DialogBranchWalker::Leaf leaf, DialogBranchWalker::Visit visit, int fromId);
    void ApplyChapterSetupAction(const DialogActionBase& action, DialogPlay& play);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<DialogResourceLoader> _resources;
    DialogActions _actions;
    DialogTime _time;
    Logger _logger = Logger::For<DialogExecutor>();
};

} // namespace Quillmere
