/*
 * Plays talks without a player, following branches from entry to entry and telling a callback
 * about the moments in which a talk ends. Speak calls itself for each way on, with a Moment of its
 * own that Do changes by the entry's actions. Holds judges conditions against that Moment, and
 * where it can't tell, WaysOn follows the branch and also looks further. A Course lasts for one
 * talk, while _heard grows over all of them and feeds Unheard.
 */
#include "sample/story/Conversation.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere::Sample {

namespace {

constexpr int ChapterVariable = 7;
// The end is not part of the range, so 299999 is the last number.
constexpr std::uint32_t FirstOwn = 100000, EndOfOwn = 300000; // numbers of texts that only this story has

/// The branches that an entry can take without the player's choice. Null is the end of the talk.
std::vector<const DialogBranchBase*> WaysOn(const DialogEntry& entry, const Moment& now)
{
    std::vector<const DialogBranchBase*> ways;
    const DialogBranchBase* otherwise = nullptr;
    for (const DialogBranchPtr& branch : entry.Branches) {
        const auto* conditional = dynamic_cast<const ConditionalBranch*>(branch.get());
        // A branch that surely holds ends the search, and one that may hold is kept while the
        // search goes on. Unknown, then true gives both of these and not the unconditional branch;
        // unknown, then false gives the first and the unconditional one, or null without such a
        // branch.
        const std::optional<bool> holds = conditional ? Holds(conditional->Condition.get(), now) : false;
        if (!conditional)
            otherwise = branch.get();
        if (holds.value_or(true))
            ways.push_back(branch.get());
        if (holds == true)
            return ways;
    }
    ways.push_back(otherwise);
    return ways;
}

} // namespace

std::optional<bool> Holds(const Condition* condition, const Moment& now)
{
    if (!condition)
        return true;
    if (const auto* flag = dynamic_cast<const FlagCondition*>(condition); flag && flag->Flag <= LastStoryFlag)
        return now.flags.contains(flag->Flag) == flag->Set;
    // Amounts aren't compared: AtLeast 5 is met by having the item at all, and AtLeast 0 means not
    // having it.
    if (const auto* item = dynamic_cast<const HasItemCondition*>(condition); item && Moment::Counts(item->Item))
        return (now.goods.contains(item->Item) && LockOf(item->Item) == 0) == (item->AtLeast > 0); // never keys
    if (const auto* chapters = dynamic_cast<const InChapters*>(condition))
        return std::ranges::count(chapters->Chapters, now.chapter) > 0;
    if (const auto* all = dynamic_cast<const AllOf*>(condition)) {
        // The first part that isn't true gives the answer, be it false or none. An empty list
        // holds.
        for (const ConditionPtr& one : all->Conditions)
            if (const auto holds = Holds(one.get(), now); holds != true)
                return holds;
        return true;
    }
    return {};
}

Conversation::Conversation(const IResourceProvider& files)
    : _talks(files), _flights(files.GetResource<TeleportDestinationSet>("TELEPORT.DAT"))
{
}

void Conversation::Hold(int number, const Moment& now, const End& end)
{
    Course course{end, {}, {}};
    Speak(_talks.Find(number), now, true, course);
}

void Conversation::Speak(const DialogEntry* entry, Moment now, bool yes, Course& course)
{
    if (!entry && !course.promised.empty()) {
        entry = course.promised.back();
        course.promised.pop_back();
    }
    if (!entry)
        return course.end(now, yes);
    // Talks can lead back to an earlier entry. The same entry at an equal moment ends this way,
    // but at a changed moment it is played again.
    if (!course.heard.emplace(entry, now).second)
        return;
    _heard.insert(entry);
    // Actions come before the branches, whose conditions must see what they changed.
    for (const DialogActionPtr& action : entry->Actions) {
        Do(*action, now);
        if (const auto* promise = dynamic_cast<const PushDialogEntryAction*>(action.get()))
            course.promised.push_back(_talks.Find(promise->TargetKey));
    }
    using enum DialogEntryFlags;
    if (entry->Has(ChoiceMenu))
        course.end(now, yes); // a list of topics always has a farewell
    if (entry->Has(ChoiceMenu) || entry->Has(TextWithChoice) || entry->Has(TakeRandomBranch)) {
        // Conditions aren't asked here. A choice replaces the yes of an earlier one.
        for (const DialogBranchPtr& branch : entry->Branches)
            Speak(_talks.Find(branch->TargetKey), now, &branch == &entry->Branches.front(), course);
    } else {
        for (const DialogBranchBase* way : WaysOn(*entry, now))
            Speak(way ? _talks.Find(way->TargetKey) : nullptr, now, yes, course);
    }
}

void Conversation::Do(const DialogActionBase& action, Moment& now) const
{
    if (const auto* gift = dynamic_cast<const GiveItemAction*>(&action); gift && gift->Amount > 0)
        now.Take(gift->ObjectId);
    if (const auto* flight = dynamic_cast<const TeleportAction*>(&action)) {
        const TeleportDestination* const place = _flights->ById(flight->DestinationId);
        if (!place)
            throw Errors::InvalidData(fmt::format("TELEPORT.DAT: flight {} is missing", flight->DestinationId));
        now.Arrive(*place);
    }
    const auto* change = dynamic_cast<const GlobalEffectAction*>(&action);
    if (!change)
        return;
    // Flags outside the story's range leave the moment as it is, so they don't make Speak play an
    // entry again.
    if (const auto* flag = dynamic_cast<const SetFlagEffect*>(change->Effect.get());
        flag && flag->Flag >= FirstStoryFlag && flag->Flag <= LastStoryFlag)
        flag->Set ? void(now.flags.insert(flag->Flag)) : void(now.flags.erase(flag->Flag));
    if (const auto* value = dynamic_cast<const SetVarEffect*>(change->Effect.get());
        value && value->Var == ChapterVariable)
        now.chapter = value->Value;
}

std::vector<std::string> Conversation::Unheard() const
{
    std::vector<std::string> unheard;
    _talks.ForEach([&](const DialogEntry& entry, const std::string& name) {
        // An entry without a number counts as 0, which lies outside the range, and isn't listed.
        if (const auto number = entry.Id.value_or(0);
            number >= FirstOwn && number < EndOfOwn && !_heard.contains(&entry))
            unheard.push_back(name);
    });
    return unheard;
}

} // namespace Quillmere::Sample
