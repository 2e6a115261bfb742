#pragma once

#include "game/dialogue/DialogActions.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/DialogTime.hpp"
#include "game/dialogue/rules/DialogBranchWalker.hpp"

namespace Quillmere {

/// Walks through the entries of a dialogue and carries out their actions. Stops at the next text, or at the last entry,
/// and returns that entry in a DialogPlay. Null means that the dialogue has ended, or doesn't exist.
class DialogExecutor {
public:
    static constexpr int ChapterSetupDialogId = 2000023;

    DialogExecutor(std::shared_ptr<GameSession> session, std::shared_ptr<DialogResourceLoader> resources,
                   std::shared_ptr<DialogMusic> music, DialogSubActions::FindEncounters encounters);

    DialogPlayPtr ResolvePlay(int id);
    /// A DialogPlay of this entry alone. Its actions aren't carried out.
    DialogPlayPtr PlayOf(DialogEntryPtr entry) const;
    /// Goes on after a page without answers.
    DialogPlayPtr NextLine(const DialogPlay& play);
    /// Goes on with the branch that the player has picked, even if its condition doesn't hold.
    DialogPlayPtr FollowChoice(const DialogPlay& play, int branchIndex);
    /// Removes the last entry from DialogPlay::Pushed and goes on with it, or with the dialogue `fallbackId` in its
    /// place. Null when Pushed is empty.
    DialogPlayPtr ResumePushed(const DialogPlay& play, std::optional<int> fallbackId = {});

    /// Puts the party of a chapter together, without showing a page.
    void RunChapterSetup(int chapter);

private:
    class Walk;

    Conditions::GlobalReader Story() const;
    bool Enter(DialogPlay& play, const std::string& key);
    /// Walks on from the play's entry. `fromId` is only for the log.
    DialogPlayPtr WalkFrom(DialogPlay play, int fromId);
    void FollowIdTargets(DialogPlay& play, DialogBranchWalker::Leaf leaf, const DialogBranchWalker::Visit& visit,
                         int fromId);
    void ApplyChapterSetupAction(const DialogActionBase& action, const DialogPlay& play);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<DialogResourceLoader> _resources;
    DialogActions _actions;
    DialogTime _time;
    Logger _logger = Logger::For<DialogExecutor>();
};

} // namespace Quillmere
