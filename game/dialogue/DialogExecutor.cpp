/*
 * Walks dialogue files from entry to entry, carries out the actions on the way and returns the
 * next page to show. ResolvePlay begins a fresh play, while NextLine, FollowChoice and
 * ResumePushed go on from a copy of the page shown, which shares its slot table and context. Each
 * walk hands a visitor to WalkToLeaf, and FollowIdTargets carries it on into other files. A null
 * result means that there is no next page. RunChapterSetup runs actions only and yields no page.
 */
#include "game/dialogue/DialogExecutor.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogSlotContextFactory.hpp"
#include "game/dialogue/rules/DialogSlotPopulator.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

using namespace DialogBranchWalker;

namespace {

std::string KeyOf(int dialogId)
{
    return fmt::format("base:dialog:{}", dialogId);
}

/// Returns none for a branch that stays in its file.
std::optional<int> IdTargetOf(const DialogBranchBase* branch)
{
    return branch && !branch->TargetOffset ? branch->TargetId : std::nullopt;
}

/// A copy for the next page, without the own words of this one.
DialogPlay After(DialogPlay page)
{
    page.OwnWords.clear();
    return page;
}

DialogPlay NewPlay(const std::shared_ptr<GameSession>& session, std::optional<int> speaker = {})
{
    const auto context = std::make_shared<DialogSlotContext>(DialogSlotContextFactory::FromSession(session));
    // Must be set before the slot table is created from this context. Without a given speaker, the
    // session's own stays.
    context->ChapterSpeakerId = speaker.value_or(context->ChapterSpeakerId);
    return {.Slots = std::make_shared<DialogSlotTable>(DialogSlotPopulator::CreateForPlay(*context)),
            .Context = context};
}

} // namespace

/// Carries out the actions of the entries on the way. The time that they take passes in SpendTime.
class DialogExecutor::Walk {
public:
    Walk(DialogExecutor& executor, DialogPlay& play) : _executor(executor), _play(play) {}

    void Visit(const DialogEntry& entry)
    {
        // Overwritten at each entry, so the page ends up with the answer of the last entry
        // visited, or with none if that one gave none.
        _play.EntryReturnValue = _executor._actions.ApplyEntry(entry, _play);
        DialogSlotContextFactory::Refresh(*_play.Context, *_executor._session); // the entry's text may call him "@"
        const std::int64_t ticks = DialogTime::AccumulatedTicks(entry);
        _ticks += ticks;
        // One timed entry with the flag marks the whole sum. An entry that takes no time doesn't,
        // even if it has the flag.
        _autoAdvanced |= ticks > 0 && entry.Has(DialogEntryFlags::AutoAdvanceTimer);
    }

    // Empties the sum, so that no tick is spent twice. Entries of 30 and 60 ticks pass as 90 at
    // once if this is called after the walk, or as 30 and then 60 if it is called after each
    // visit.
    void SpendTime() { _executor._time.SpendDialogTime(std::exchange(_ticks, 0), std::exchange(_autoAdvanced, false)); }

private:
    DialogExecutor& _executor;
    DialogPlay& _play;
    std::int64_t _ticks = 0;
    bool _autoAdvanced = false;
};

DialogExecutor::DialogExecutor(std::shared_ptr<GameSession> session, std::shared_ptr<DialogResourceLoader> resources,
                               std::shared_ptr<DialogMusic> music, DialogSubActions::FindEncounters encounters)
    : _session(std::move(session)), _resources(std::move(resources)),
      _actions(_session, _resources, std::move(music), std::move(encounters)), _time(_session)
{
}

Conditions::GlobalReader DialogExecutor::Story() const
{
    // Values are looked up when a condition asks, so a branch sees what the actions just before it
    // have set.
    return [session = _session](int key) { return session->Story.GetGlobalValue(key); };
}

// The play changes only once both file and entry are found. After a failure it is as before, and
// the caller can try another key.
bool DialogExecutor::Enter(DialogPlay& play, const std::string& key)
{
    const auto number = DialogFile::NumberInFileOf(key);
    const DialogFilePtr file = number ? _resources->LoadDialog(*number) : nullptr;
    const DialogEntryPtr entry = file ? file->ByAnyKey(key) : nullptr;
    if (!entry)
        return false;
    play.File = file;
    play.Entry = entry;
    return true;
}

DialogPlayPtr DialogExecutor::ResolvePlay(int id)
{
    const DialogFilePtr file = _resources->LoadDialog(id);
    if (!file) {
        _logger.LogError("Failed to load Dialog with id {DialogId}", id);
        return nullptr;
    }
    const DialogEntryPtr entry = file->ById(id);
    if (!entry) {
        _logger.LogError("Failed to find DialogEntry with id {DialogEntryId}", id);
        return nullptr;
    }
    DialogPlay play = NewPlay(_session);
    play.File = file;
    play.Entry = entry;
    return WalkFrom(std::move(play), id);
}

DialogPlayPtr DialogExecutor::PlayOf(DialogEntryPtr entry) const
{
    DialogPlay play = NewPlay(_session);
    // Only the slots are filled. The other actions aren't carried out and no time passes.
    DialogSlotPopulator::ApplyEntryActions(*play.Slots, *entry, *play.Context);
    play.Entry = std::move(entry);
    return std::make_shared<const DialogPlay>(std::move(play));
}

DialogPlayPtr DialogExecutor::WalkFrom(DialogPlay play, int fromId)
{
    Walk walk(*this, play);
    const auto visit = [&](const DialogEntry& entry) { walk.Visit(entry); };
    Leaf leaf = WalkToLeaf(*play.File, play.Entry, Story(), visit, EngineRandom().AsDice(), *play.Pushed);
    FollowIdTargets(play, std::move(leaf), visit, fromId);
    // Spent once for the whole walk, including the entries that FollowIdTargets visited in other
    // files.
    walk.SpendTime();
    return std::make_shared<const DialogPlay>(std::move(play));
}

void DialogExecutor::FollowIdTargets(DialogPlay& play, Leaf leaf, const DialogBranchWalker::Visit& visit, int fromId)
{
    constexpr int maxIdAddressedHops = 4;
    play.Entry = leaf.Entry;
    // Goes on only while the leaf is silent and its branch leads to another dialogue. The limit
    // ends the walk if silent files point at each other in a circle.
    for (int hop = 0; hop < maxIdAddressedHops && leaf.Entry->Text.empty(); hop++) {
        const auto target = IdTargetOf(leaf.Branch);
        if (!target)
            break;
        PushTargets(*leaf.Entry, *play.Pushed);
        // If this fails, the play stays at the silent entry it had reached, and that becomes the
        // result.
        if (!Enter(play, KeyOf(*target))) {
            _logger.LogWarning("Dialog {DialogId} branches to dialog id {TargetId}, which did not resolve", fromId,
                               *target);
            break;
        }
        leaf = WalkToLeaf(*play.File, play.Entry, Story(), visit, EngineRandom().AsDice(), *play.Pushed);
        play.Entry = leaf.Entry;
    }
}

DialogPlayPtr DialogExecutor::NextLine(const DialogPlay& play)
{
    const DialogEntry& shown = *play.Entry;
    const DialogBranchBase* branch =
        shown.Text.empty() ? nullptr : ChooseBranch(shown, Story(), EngineRandom().AsDice());
    if (!branch)
        return nullptr;
    DialogPlay next = After(play);
    // The branch's key is tried in the same file first. Only if it isn't there does the id count,
    // and a branch with an offset has none to offer.
    next.Entry = next.File->ByKey(branch->TargetKey);
    if (!next.Entry) {
        const auto target = IdTargetOf(branch);
        if (!target)
            return nullptr;
        if (!Enter(next, KeyOf(*target))) {
            _logger.LogWarning("Dialog line {Key} continues to dialog id {TargetId}, which did not resolve", shown.Key,
                               *target);
            return nullptr;
        }
        PushTargets(shown, *next.Pushed);
        return WalkFrom(std::move(next), *target);
    }

    // Within a file, time passes entry by entry. What a silent one sets for a while counts from its end.
    PushTargets(shown, *next.Pushed);
    Walk walk(*this, next);
    const bool isSilent = next.Entry->Text.empty();
    const auto visit = [&](const DialogEntry& entry) {
        walk.Visit(entry);
        walk.SpendTime();
        // Time has to pass before the flags are renewed. A flag set for 10 ticks by an entry that
        // takes 30 would otherwise be gone before the next page.
        if (isSilent)
            _actions.RenewTimedFlags(entry);
    };
    Leaf leaf = WalkToLeaf(*next.File, next.Entry, Story(), visit, EngineRandom().AsDice(), *next.Pushed);
    // The same visitor goes along into other files and spends time at each entry, so nothing is
    // left to spend afterwards. The 0 only appears in the warning.
    FollowIdTargets(next, std::move(leaf), visit, 0);
    return std::make_shared<const DialogPlay>(std::move(next));
}

DialogPlayPtr DialogExecutor::FollowChoice(const DialogPlay& play, int branchIndex)
{
    const auto& branches = play.Entry->Branches;
    // An index of -1 or one equal to the number of branches gives null.
    if (branchIndex < 0 || std::cmp_greater_equal(branchIndex, branches.size()))
        return nullptr;
    const DialogBranchPtr& branch = branches[branchIndex];
    DialogPlay next = After(play);
    // An offset stays in this file and goes before an id. An id goes through Enter, which changes
    // the file as well.
    if (branch->TargetOffset)
        next.Entry = next.File->ByOffset(*branch->TargetOffset);
    else if (!branch->TargetId || !Enter(next, KeyOf(*branch->TargetId)))
        next.Entry = nullptr;
    if (!next.Entry)
        return nullptr;
    PushTargets(*play.Entry, *next.Pushed);
    return WalkFrom(std::move(next), branch->TargetId.value_or(0));
}

DialogPlayPtr DialogExecutor::ResumePushed(const DialogPlay& play, std::optional<int> fallbackId)
{
    DialogPlay next = After(play);
    while (!next.Pushed->empty()) {
        std::string key = std::move(next.Pushed->back());
        next.Pushed->pop_back();
        // The fallback takes the place of the newest record, and only once. With A and B pushed
        // and fallback 7, B is dropped and 7 is tried, then A if 7 doesn't resolve. If nothing was
        // pushed, the fallback isn't used at all.
        if (fallbackId)
            key = KeyOf(*std::exchange(fallbackId, {}));
        if (Enter(next, key))
            return WalkFrom(std::move(next), 0);
        _logger.LogWarning("Pushed dialog record {Key} did not resolve", key);
    }
    return nullptr;
}

void DialogExecutor::RunChapterSetup(int chapter)
{
    const DialogFilePtr file = _resources->LoadDialog(ChapterSetupDialogId);
    if (!file) {
        _logger.LogError("Chapter-setup dialog {DialogId} failed to load; party order not applied.",
                         ChapterSetupDialogId);
        return;
    }
    const DialogEntryPtr root = file->ById(ChapterSetupDialogId);
    if (!root) {
        _logger.LogError("Chapter-setup dialog {DialogId} has no root entry; party order not applied.",
                         ChapterSetupDialogId);
        return;
    }
    DialogPlay play = NewPlay(_session, StoryValues::SpeakerOf(chapter)); // until the chapter has chosen its party
    // Questions about the chapter are answered with the argument, whatever the story holds at the
    // time. Other keys are read from the story.
    const auto read = [&](int key) {
        return key == GlobalKeys::Chapter ? chapter : _session->Story.GetGlobalValue(key);
    };
    ExecuteActions(*file, root, read, [&](const DialogEntry& entry) {
        for (const DialogActionPtr& action : entry.Actions)
            ApplyChapterSetupAction(*action, play);
    });
    _logger.LogInformation("Chapter-setup dialog {DialogId} run for chapter {Chapter}; active party [{Party}].",
                           ChapterSetupDialogId, chapter,
                           fmt::format("{}", fmt::join(_session->Party.ActivePartyMemberNames(), ", ")));
}

template <class... A>
static bool IsAny(const DialogActionBase& action)
{
    return (dynamic_cast<const A*>(&action) || ...);
}

/// The set-up of a chapter gives items and money, but no rewards: it leaves out special actions, conditions, questions
/// for attributes and the use of items.
void DialogExecutor::ApplyChapterSetupAction(const DialogActionBase& action, const DialogPlay& play)
{
    // The kinds left out are tested first, so Apply never gets to see them. A
    // PushDialogEntryAction is passed over without a log line, as there is no page here to return
    // to.
    if (IsAny<SubAction, ApplyConditionAction, GetPartyAttributeAction, UseItemAction>(action) ||
        (!IsAny<PushDialogEntryAction>(action) && !_actions.Apply(action, play)))
        _logger.LogDebug("Chapter-setup dialog action {Action} not handled.", FullNameOf(typeid(action)));
}

} // namespace Quillmere
