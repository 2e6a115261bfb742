#pragma once

#include "game/records/dialogue/Dialog.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

inline constexpr int ItsText = -1; // in place of a dialogue's number

/// A dialogue while it is read. What is asked before its text makes an entry of its own.
struct Written {
    struct Way {
        std::shared_ptr<DialogBranchBase> branch; // still without a target
        int target;                               // a dialogue, ItsText, or 0 for nowhere
    };
    struct Step {
        DialogEntry entry;
        std::vector<Way> ways;
    };

    std::vector<Step> steps{1};
    std::string place;
    int at = 0; // where it must lie; 0: anywhere

    DialogEntry& Entry() { return steps.back().entry; }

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

/// Reads a line of a dialogue's block. README.md lists the words.
void Read(const Field& line, Written&);
/// A button below the text.
void AddAnswer(Written&, int keyword, int target);

} // namespace Quillmere::Sample
