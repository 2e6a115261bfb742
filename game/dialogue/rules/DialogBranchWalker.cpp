/*
 * Follows the branches of a dialogue without asking the player. ChooseBranch picks the way on for
 * both walks: WalkToLeaf stops at a text to show, while ExecuteActions runs on through silent and
 * spoken entries alike and then through the pushed ones. Both visit an entry before its branch is
 * chosen, so conditions see what the visit changed.
 */
#include "game/dialogue/rules/DialogBranchWalker.hpp"

namespace Quillmere::DialogBranchWalker {

namespace {

constexpr int RandomBranchRollWindow = 4096;

DialogEntryPtr ResolveContinuation(const DialogFile& file, const DialogEntry& entry,
                                   const Conditions::GlobalReader& read, Pushed& pushed)
{
    // Without dice, an entry with a random branch takes its first one.
    const DialogBranchBase* branch = ChooseBranch(entry, read, {});
    if (branch && !branch->TargetKey.empty()) {
        // Pushed before the lookup, so if the file lacks the branch's target, this entry's own
        // last push is tried first.
        PushTargets(entry, pushed);
        if (DialogEntryPtr next = file.ByAnyKey(branch->TargetKey))
            return next;
    }
    // Keys that the file doesn't have are dropped on the way.
    while (!pushed.empty()) {
        const std::string key = pushed.back();
        pushed.pop_back();
        if (DialogEntryPtr next = file.ByAnyKey(key))
            return next;
    }
    return nullptr;
}

} // namespace

const DialogBranchBase* ChooseBranch(const DialogEntry& entry, const Conditions::GlobalReader& read, const Dice& roll)
{
    if (entry.Has(DialogEntryFlags::TakeRandomBranch) && !entry.Branches.empty()) {
        const auto drawn = static_cast<std::size_t>(roll ? roll(RandomBranchRollWindow) : 0);
        return entry.Branches[drawn % entry.Branches.size()].get();
    }
    const DialogBranchBase* otherwise = nullptr;
    // A default branch has to wait until all conditions have failed, even when it stands before
    // them.
    for (const DialogBranchPtr& branch : entry.Branches) {
        if (dynamic_cast<const DefaultBranch*>(branch.get()))
            otherwise = branch.get();
        const auto* conditional = dynamic_cast<const ConditionalBranch*>(branch.get());
        if (conditional && Conditions::Holds(conditional->Condition.get(), read))
            return conditional;
    }
    return otherwise;
}

Leaf WalkToLeaf(const DialogFile& file, DialogEntryPtr start, const Conditions::GlobalReader& read, const Visit& visit,
                const Dice& roll, Pushed& pushed)
{
    DialogEntryPtr entry = std::move(start);
    for (int hop = 0; entry && hop < MaxHops; hop++) {
        visit(*entry);
        if (!entry->Text.empty())
            return {entry};
        const DialogBranchBase* branch = ChooseBranch(*entry, read, roll);
        DialogEntryPtr next = branch ? file.ByKey(branch->TargetKey) : nullptr;
        // The entry's pushes aren't added here, because the dialogue hasn't left it yet; that is
        // up to the caller.
        if (!next)
            return {entry, branch};
        PushTargets(*entry, pushed);
        entry = std::move(next);
    }
    // Reached with a null start or after MaxHops entries. In the latter case the returned entry
    // hasn't been visited.
    return {entry};
}

void PushTargets(const DialogEntry& entry, Pushed& pushed)
{
    for (const DialogActionPtr& action : entry.Actions) {
        const auto* push = dynamic_cast<const PushDialogEntryAction*>(action.get());
        if (push && !push->TargetKey.empty())
            pushed.push_back(push->TargetKey);
    }
}

void ExecuteActions(const DialogFile& file, DialogEntryPtr start, const Conditions::GlobalReader& read,
                    const Visit& visit)
{
    Pushed pushed;
    DialogEntryPtr entry = std::move(start);
    for (int hop = 0; entry && hop < MaxHops; hop++) {
        visit(*entry);
        entry = ResolveContinuation(file, *entry, read, pushed);
    }
}

} // namespace Quillmere::DialogBranchWalker
