#pragma once

#include "game/records/dialogue/Dialog.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// A dialogue while it is read from the sources. Conditions before its text make an entry of their own, and so does
/// each of several texts.
struct Written {
    struct Way {
        std::shared_ptr<DialogBranchBase> branch; // its target isn't set yet
        int target = 0;                           // number of the dialogue to which the branch leads, or 0
        std::size_t step = 0;                     // index of an entry of the same dialogue, when `target` is 0
    };
    struct Step {
        DialogEntry entry;
        std::vector<Way> ways;
    };

    std::vector<Step> steps{1};
    std::string place;
    int at = 0; // the offset at which the dialogue must lie; 0: anywhere

    DialogEntry& Entry() { return steps.back().entry; }

    /// Leads from an entry to another of the same dialogue.
    void LeadOn(std::size_t from, std::size_t to, std::shared_ptr<DialogBranchBase> branch)
    {
        steps[from].entry.Branches.push_back(branch);
        steps[from].ways.push_back({std::move(branch), 0, to});
    }
    void Lead(int target, std::shared_ptr<DialogBranchBase> branch)
    {
        Entry().Branches.push_back(branch);
        steps.back().ways.push_back({std::move(branch), target});
    }
    void Lead(int target, ConditionPtr condition)
    {
        auto branch = std::make_shared<ConditionalBranch>();
        branch->Condition = std::move(condition);
        Lead(target, std::move(branch));
    }
};

/// An action that moves the text's panel, in old pixels.
DialogActionPtr Resized(int left, int top, int width, int height);

/// Reads a line of a dialogue's block. README.md lists the words.
void Read(const Field& line, Written&);
/// Adds an answer, which is a button below the text.
void AddAnswer(Written&, int keyword, int target);

} // namespace Quillmere::Sample
