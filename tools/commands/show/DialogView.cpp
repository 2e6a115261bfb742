/*
 * Writes a dialogue as an indented tree of entries, with their actions, text and branches. Tree
 * first indexes the entries by offset, then walks from each one not shown yet: Show follows a
 * plain chain on one level, and ShowBranch goes a level deeper for a real choice. The set of shown
 * entries is shared by the whole walk, so an entry is written once and later mentions become
 * arrows. That also ends loops in the dialogue.
 */
#include "tools/commands/show/Views.hpp"

#include <set>

namespace Quillmere::Tools {

namespace {

constexpr int DeepestLevel = 12; // deeper entries follow as a tree of their own

class Tree {
public:
    Tree(const Dialog& dialog, const GameWords& words) : _words(words)
    {
        // The index must be complete before the first Show, as a branch may lead to an entry
        // further on in the list.
        for (const DialogEntry& entry : dialog.Entries)
            _byPlace[entry.Offset] = &entry;
        // Picks up what no earlier tree reached, including entries cut off by DeepestLevel. These
        // are never missed: the entries before this one are already shown, so one that was cut off
        // still lies ahead.
        for (const DialogEntry& entry : dialog.Entries) {
            if (_shown.contains(&entry))
                continue;
            if (!text.empty())
                text += '\n';
            Show(entry, 0);
        }
    }

    std::string text;

private:
    void Line(int level, std::string_view line)
    {
        text.append(4 * static_cast<std::size_t>(level), ' ').append(line) += '\n';
    }

    /// Shows an entry, and those that always follow it.
    void Show(const DialogEntry& first, int level)
    {
        const DialogEntry* entry = &first;
        while (entry) {
            // Marked before its branches are followed, so a branch back to this entry prints an
            // arrow and doesn't recurse.
            _shown.insert(entry);
            ShowContent(*entry, level);
            const auto& branches = entry->Branches;
            // A single DefaultBranch offers no choice, so its target continues on the same level.
            // This keeps long chains from being indented and from recursing.
            const bool goesOn = branches.size() == 1 && dynamic_cast<const DefaultBranch*>(branches[0].get());
            if (!goesOn) {
                for (const DialogBranchPtr& branch : branches)
                    ShowBranch(*entry, *branch, level);
                return;
            }
            const DialogEntry* next = Target(*branches[0]);
            if (!next || _shown.contains(next)) {
                if (!branches[0]->TargetKey.empty())
                    Line(level, "-> " + NameOf(*branches[0]));
                return;
            }
            entry = next;
        }
    }

    void ShowContent(const DialogEntry& entry, int level)
    {
        // An entry without an id is named by its offset, as in "@120"; NameOf writes arrows the
        // same way, so they can be searched for.
        std::string head = entry.Id ? fmt::format("{}", *entry.Id) : fmt::format("@{}", entry.Offset);
        if (entry.ActorNumber != 0)
            head += fmt::format(", by {}", _words.Speaker(entry.ActorNumber));
        if (entry.DialogType != DialogType::Normal)
            head += fmt::format(", {}", ToText(entry.DialogType));
        if (entry.Flags != DialogEntryFlags::None)
            head += fmt::format(" ({})", ToText(entry.Flags));
        Line(level, head);
        for (const DialogActionPtr& action : entry.Actions)
            Line(level, "  * " + InWords(action));
        // Prints the text line by line. For "ab\ncd" the first turn removes 3 letters, "ab" and
        // the break; the second finds no break, and min keeps it from removing more than the 2
        // that are left. A break at the very end adds no empty line.
        for (std::string_view rest = entry.Text; !rest.empty();) {
            const std::string_view line = rest.substr(0, rest.find('\n'));
            Line(level, fmt::format("  | {}", line));
            rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        }
    }

    std::string InWords(const DialogActionPtr& action) const
    {
        if (const auto* global = dynamic_cast<const GlobalEffectAction*>(action.get()))
            return _words.Of(global->Effect);
        if (const auto* give = dynamic_cast<const GiveItemAction*>(action.get()))
            return fmt::format("gives {} of {}{}", give->Amount, _words.Item(give->ObjectId),
                               give->Cost == 0 ? "" : fmt::format(" for {} groats", give->Cost));
        return ToText(action);
    }

    // Opens the target below the branch only if it is new and the level is under the limit.
    // Otherwise one line names it, or says "the end" when the branch has no target key.
    void ShowBranch(const DialogEntry& entry, const DialogBranchBase& branch, int level)
    {
        const DialogEntry* target = Target(branch);
        if (target && !_shown.contains(target) && level < DeepestLevel) {
            Line(level, fmt::format("  {}:", When(entry, branch)));
            Show(*target, level + 1);
        } else {
            Line(level, fmt::format("  {}: {}", When(entry, branch),
                                    branch.TargetKey.empty() ? "the end" : "-> " + NameOf(branch)));
        }
    }

    // The order of the tests matters: in an entry that branches at random the conditions aren't
    // told, and a flag reads as an answer only where the entry has TextWithChoice. Elsewhere the
    // same flag is worded as a condition.
    std::string When(const DialogEntry& entry, const DialogBranchBase& branch) const
    {
        if (entry.Has(DialogEntryFlags::TakeRandomBranch))
            return "perhaps";
        if (const auto* topic = dynamic_cast<const KeywordChoiceBranch*>(&branch))
            return fmt::format("asked about {}", _words.Topic(topic->Keyword));
        const auto* conditional = dynamic_cast<const ConditionalBranch*>(&branch);
        if (!conditional)
            return "else";
        const auto* flag = dynamic_cast<const FlagCondition*>(conditional->Condition.get());
        if (flag && entry.Has(DialogEntryFlags::TextWithChoice))
            return fmt::format("answered {}", _words.Topic(flag->Flag));
        return fmt::format("if {}", _words.Of(conditional->Condition));
    }

    const DialogEntry* Target(const DialogBranchBase& branch) const
    {
        const auto target = _byPlace.find(branch.TargetOffset.value_or(0));
        return target == _byPlace.end() ? nullptr : target->second;
    }

    // Prefers the branch's own id, then the id of the entry it leads to, then the offset. Callers
    // ask only when the branch has a target key.
    std::string NameOf(const DialogBranchBase& branch) const
    {
        if (branch.TargetId)
            return fmt::format("{}", *branch.TargetId);
        const DialogEntry* target = Target(branch);
        return target && target->Id ? fmt::format("{}", *target->Id) : fmt::format("@{}", *branch.TargetOffset);
    }

    const GameWords& _words;
    std::map<int, const DialogEntry*> _byPlace;
    std::set<const DialogEntry*> _shown;
};

} // namespace

std::string View(const Dialog& dialog, const GameWords& words)
{
    return Tree(dialog, words).text;
}

} // namespace Quillmere::Tools
