/*
 * Checks what the dialogues do when played: that each entry can reach an end, that speakers and
 * the things they give, take, teach or play exist, that reserved topics aren't offered, and that a
 * few entries with fixed numbers keep their shape. Each check builds its own `Talks` from the
 * folder, walks or searches its entries, and adds a line to `found.faults` for each failure.
 * Entries are compared by address, so a set of them means something only beside the `Talks` that
 * it came from.
 */
#include "game/records/KeywordList.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "sample/talk/Talks.hpp"
#include "sample/writer/Check.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

/// Entries from which a talk can come to its end, whatever people say before.
std::set<const DialogEntry*> Ending(const Talks& talks)
{
    // Grows from the entries that end by themselves back to those that lead to them. An entry
    // joins when at least one of its branches reaches an ending one, so entries that only lead
    // round in a circle stay out.
    std::set<const DialogEntry*> ending;
    const auto ends = [&](const DialogBranchPtr& branch) {
        // A target that can't be found counts as an end here; `DialogTargets` is the check that
        // reports wrong targets.
        const DialogEntry* next = talks.Find(branch->TargetKey);
        return !next || ending.contains(next);
    };
    // Repeats until a pass adds nothing, because an entry may be seen before the one it leads to.
    // If A leads to B, B to C, and C has no branches, a walk in the order A, B, C adds C, then B,
    // then A, and the fourth pass stops. The set only grows, so the loop must come to an end.
    std::size_t before = 0;
    do {
        before = ending.size();
        talks.ForEach([&](const DialogEntry& entry, const std::string&) {
            // Lists of topics end by a farewell.
            if (entry.Branches.empty() || entry.Has(DialogEntryFlags::ChoiceMenu) ||
                std::ranges::any_of(entry.Branches, ends))
                ending.insert(&entry);
        });
    } while (ending.size() != before);
    return ending;
}

} // namespace

// Every talk can come to an end
CHECKS(Farewells)
{
    const Talks talks(*folder.files);
    // Must be worked out from the same `talks` that is walked below, since the set holds the
    // addresses of its entries.
    const auto ending = Ending(talks);
    talks.ForEach([&](const DialogEntry& entry, const std::string& name) {
        if (!ending.contains(&entry))
            found.faults.push_back(name + " never ends");
    });
}

// People have a face and a name, and give and play only what exists
CHECKS(Speakers)
{
    constexpr int firstNamed = 7;
    constexpr int last = 53; // the numbers above stand for members of the party
    constexpr int firstName = 299;
    constexpr std::size_t roster = 6;
    constexpr int spells = 48;
    const auto names = folder.files->GetResource<KeywordList>("KEYWORD.DAT");
    const auto kinds = folder.files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    const auto flights = folder.files->GetResource<TeleportDestinationSet>("TELEPORT.DAT");
    // Gives the first fault of an action, or an empty text when there is none. Each cast is null
    // unless the action is of that kind, so an action of a kind not named here passes.
    const auto faultOf = [&](const DialogActionBase& action) -> std::string {
        if (const auto* give = dynamic_cast<const GiveItemAction*>(&action); give && !kinds->GetById(give->ObjectId))
            return fmt::format("gives {}, which is no item", give->ObjectId);
        if (const auto* take = dynamic_cast<const RemoveItemAction*>(&action); take && !kinds->GetById(take->ObjectId))
            return fmt::format("takes {}, which is no item", take->ObjectId);
        // Spells count from 0, so 47 is the last one allowed.
        if (const auto* learn = dynamic_cast<const LearnSpellAction*>(&action); learn && learn->SpellId >= spells)
            return fmt::format("teaches {}, which is no spell", learn->SpellId);
        if (const auto* flight = dynamic_cast<const TeleportAction*>(&action);
            flight && !flights->ById(flight->DestinationId))
            return fmt::format("sends the party to {}, which is no place", flight->DestinationId);
        const auto* song = dynamic_cast<const PlayAudioAction*>(&action);
        const auto* sound = dynamic_cast<const PlaySoundAction*>(&action);
        // Both kinds of action name a resource by its bare number, such as "12" for 12. Zero
        // stands for silence or for another kind of action and is not looked up.
        const int heard = song ? song->AudioId : sound ? sound->AudioId : 0;
        if (heard > 0 && !folder.files->CanProvideResource(std::to_string(heard)))
            return fmt::format("plays {}, which is no sound", heard);
        // Members run from 0 to 5. The cast turns a negative number into a huge one, so the single
        // comparison catches both sides.
        if (const auto* party = dynamic_cast<const ChangePartyAction*>(&action))
            for (const int member : {party->Member1, party->Member2, party->Member3})
                if (static_cast<std::size_t>(member) >= roster)
                    return fmt::format("calls {}, who is nobody", member);
        return {};
    };
    Talks(*folder.files).ForEach([&](const DialogEntry& entry, const std::string& name) {
        const int speaker = entry.ActorNumber;
        // Speaker 7 needs the file ACT007.BMX. Numbers 1 to 6 need a face too, but no name from
        // the list below.
        if (speaker > 0 && speaker <= last && !folder.files->CanProvideResource(fmt::format("ACT{:03}.BMX", speaker)))
            found.faults.push_back(fmt::format("{}: speaker {} has no face", name, speaker));
        // Names stand in the keyword list in the order of the speakers: speaker 7 is at index 299
        // and speaker 53 at 53 - 7 + 299 = 345.
        if (speaker >= firstNamed && speaker <= last && names->Keywords[speaker - firstNamed + firstName].empty())
            found.faults.push_back(fmt::format("{}: speaker {} has no name", name, speaker));
        for (const DialogActionPtr& action : entry.Actions)
            if (const std::string fault = faultOf(*action); !fault.empty())
                found.faults.push_back(fmt::format("{} {}", name, fault));
    });
}

// Some topics have rules of their own
CHECKS(Topics)
{
    // Keyword numbers as the branches hold them, counted from 1; an entry that offers one of these
    // is a fault.
    constexpr int special[] = {9, 11, 17, 44, 71, 76, 103, 106, 117, 130, 132, 133, 148, 163, 164};
    Talks(*folder.files).ForEach([&](const DialogEntry& entry, const std::string& name) {
        for (const DialogBranchPtr& branch : entry.Branches)
            if (const auto* topic = dynamic_cast<const KeywordChoiceBranch*>(branch.get());
                topic && std::ranges::count(special, topic->Keyword) > 0)
                found.faults.push_back(fmt::format("{} can't offer the topic {}", name, topic->Keyword));
    });
}

// Some entries are more to the game than their text
CHECKS(KnownEntries)
{
    constexpr int anotherDose = 1800004;
    constexpr int boxes[] = {133, 1300077, 1300082, 1700001, 1800040};
    constexpr int refusal = 16267; // the inn finds this one by its offset in the file
    const Talks talks(*folder.files);
    const auto expect = [&](int number, bool isRight, std::string_view what) {
        if (!isRight)
            found.faults.push_back(fmt::format("dialogue {} {}", number, what));
    };
    // Null when the dialogue doesn't exist, which then fails the same test as a wrong number of
    // answers.
    const DialogEntry* const dose = talks.Find(anotherDose);
    expect(anotherDose, dose && dose->Branches.size() == 2, "must have two answers");
    std::set<const DialogEntry*> seen; // a talk may lead back to an earlier entry
    // Tells whether each way on from an entry comes to one with a size. A textless entry with
    // branches passes the question to all its targets, so one unsized target is enough to fail. An
    // absent target fails as well.
    const std::function<bool(const DialogEntry*)> isSized = [&](const DialogEntry* entry) {
        // An entry met before counts as sized, or a circle of textless entries would never stop
        // calling itself.
        if (entry && !seen.insert(entry).second)
            return true;
        if (entry && entry->Text.empty() && !entry->Branches.empty()) // an entry without a text shows the next one
            return std::ranges::all_of(entry->Branches,
                                       [&](const auto& branch) { return isSized(talks.Find(branch->TargetKey)); });
        return entry && entry->TryGetResizeAction();
    };
    for (const int number : boxes)
        expect(number, isSized(talks.Find(number)), "must say how large it is");
    const auto inns = folder.files->GetResource<Dialog>("DIAL_Z13.DDX");
    if (std::ranges::count(inns->Entries, refusal, &DialogEntry::Offset) == 0)
        found.faults.push_back(fmt::format("DIAL_Z13.DDX: the inn's refusal must stand at byte {}", refusal));
}

} // namespace Quillmere::Sample
