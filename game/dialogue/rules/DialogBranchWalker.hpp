#pragma once

#include "engine/base/Random.hpp"
#include "game/dialogue/rules/DialogFile.hpp"
#include "game/rules/Conditions.hpp"

/// Finds the way from entry to entry. The caller says what each entry does on the way.
namespace Quillmere::DialogBranchWalker {

inline constexpr int MaxHops = 32; // entries of one walk: some files lead in circles

using Visit = std::function<void(const DialogEntry&)>;
/// Keys of entries that were kept for later, the next one last.
using Pushed = std::vector<std::string>;

/// Where an entry leads by itself: by chance, by the first condition that holds, or else by the last default. Null when
/// it leads nowhere. Without dice chance takes the first way.
const DialogBranchBase* ChooseBranch(const DialogEntry& entry, const Conditions::GlobalReader& read, const Dice& roll);

struct Leaf {
    DialogEntryPtr Entry;
    const DialogBranchBase* Branch = nullptr; // of an entry without text, that leads out of the file or nowhere
};
/// Goes on to the first entry with a text, or as far as the file leads. Each entry is visited before its way is chosen.
Leaf WalkToLeaf(const DialogFile& file, DialogEntryPtr start, const Conditions::GlobalReader& read, const Visit& visit,
                const Dice& roll, Pushed& pushed);

/// Keeps an entry's targets for later. Call this when the talk leaves the entry.
void PushTargets(const DialogEntry& entry, Pushed& pushed);

/// Walks through a dialogue that nobody sees: past texts, and on to what was kept for later.
void ExecuteActions(const DialogFile& file, DialogEntryPtr start, const Conditions::GlobalReader& read,
                    const Visit& visit);

} // namespace Quillmere::DialogBranchWalker
