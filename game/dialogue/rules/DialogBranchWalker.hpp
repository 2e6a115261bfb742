#pragma once

#include "engine/base/Random.hpp"
#include "game/dialogue/rules/DialogFile.hpp"
#include "game/rules/Conditions.hpp"

/// Finds the way from entry to entry of a dialogue. The caller's `Visit` carries out the actions of each.
namespace Quillmere::DialogBranchWalker {

inline constexpr int MaxHops = 32; // most entries in one walk, since some files lead in circles

using Visit = std::function<void(const DialogEntry&)>;
/// Keys of entries to go on with when a branch has ended. The last one comes first.
using Pushed = std::vector<std::string>;

/// The branch that an entry takes without the player: a random one if a flag asks for that, else the first whose
/// condition holds, else the last default one. Null when there is none.
const DialogBranchBase* ChooseBranch(const DialogEntry& entry, const Conditions::GlobalReader& read, const Dice& roll);

struct Leaf {
    DialogEntryPtr Entry;
    const DialogBranchBase* Branch = nullptr; // the way on, if its target isn't in this file
};
/// Finds the first entry with a text, from `start` on, or goes as far as the file leads. Visits each entry before
/// choosing its branch.
Leaf WalkToLeaf(const DialogFile& file, DialogEntryPtr start, const Conditions::GlobalReader& read, const Visit& visit,
                const Dice& roll, Pushed& pushed);

/// Adds the entries that `entry` wants played later. Call this when the dialogue leaves the entry.
void PushTargets(const DialogEntry& entry, Pushed& pushed);

/// Walks through a whole dialogue without showing it, pushed entries included.
void ExecuteActions(const DialogFile& file, DialogEntryPtr start, const Conditions::GlobalReader& read,
                    const Visit& visit);

} // namespace Quillmere::DialogBranchWalker
