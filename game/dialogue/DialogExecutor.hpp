#pragma once

#include "game/dialogue/DialogActions.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/DialogTime.hpp"
#include "game/dialogue/rules/DialogBranchWalker.hpp"

namespace Quillmere {

/// Finds what a dialogue says next, and does what it does on the way there.
///
/// Most entries have no text: they act and branch. Each step gives the next play with something to show; null is the
/// end, or no such dialogue.
class DialogExecutor final : public OwnsFlows {
public:
    static constexpr int ChapterSetupDialogId = 2000023;

    DialogExecutor(std::shared_ptr<GameSession> session, std::shared_ptr<DialogResourceLoader> resources,
                   std::shared_ptr<DialogMusic> music, DialogSubActions::FindEncounters encounters);

    Task<DialogPlayPtr> ResolvePlayAsync(int id);
    /// For an entry that is shown by itself.
    DialogPlayPtr PlayOf(DialogEntryPtr entry) const;
    /// After a page that was read.
    Task<DialogPlayPtr> NextLineAsync(DialogPlayPtr play);
    /// After an answer, whether or not its branch would be open otherwise.
    Task<DialogPlayPtr> FollowChoiceAsync(DialogPlayPtr play, int branchIndex);
    /// What was kept for later. With a fallback, that dialogue takes the place of the first one kept.
    Task<DialogPlayPtr> ResumePushedAsync(DialogPlayPtr play, std::optional<int> fallbackId = {});

    /// Arranges the party for a chapter, unseen.
    Task<> RunChapterSetupAsync(int chapter);

private:
    class Walk;
    using Play = std::shared_ptr<DialogPlay>; // one that isn't shown yet

    Conditions::GlobalReader Story() const;
    Task<DialogFilePtr> LoadDialogAsync(int id);
    /// Puts a dialogue's beginning into the play. False when there is none.
    Task<bool> EnterAsync(Play play, std::string key);
    /// Walks on from the play's entry, also into other files.
    Task<DialogPlayPtr> WalkFromAsync(Play play, int fromId);
    /// An entry without text may lead to another dialogue by its number.
    Task<> FollowIdTargetsAsync(Play play, DialogBranchWalker::Leaf leaf, DialogBranchWalker::Visit visit, int fromId);
    void ApplyChapterSetupAction(const DialogActionBase& action, DialogPlay& play);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<DialogResourceLoader> _resources;
    DialogActions _actions;
    DialogTime _time;
    Logger _logger = Logger::For<DialogExecutor>();
};

} // namespace Quillmere
