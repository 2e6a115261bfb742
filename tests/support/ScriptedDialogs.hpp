#pragma once

#include "game/dialogue/IDialogManager.hpp"

#include <map>

namespace Quillmere {

/// Stands in for dialogues and for the player who reads them: remembers which were shown, and answers from a list. For
/// dialogues that aren't on it the answer is OtherAnswer; 0 is yes.
class ScriptedDialogs final : public IDialogManager, public OwnsFlows {
public:
    explicit ScriptedDialogs(std::map<int, int> answers = {}) : Answers(std::move(answers)) {}

    Task<int> ShowById(int id, CancelToken) override
    {
        Shown.push_back(id);
        if (OnShown)
            OnShown(id);
        co_await Thinking;
        const auto answer = Answers.find(id);
        co_return answer != Answers.end() ? answer->second : OtherAnswer;
    }

    bool PageOverTheWorld() const override { return HidesTheWorld; }

    std::vector<int> Shown;
    std::function<void(int id)> OnShown; // may be empty
    std::map<int, int> Answers;
    int OtherAnswer = 0;
    bool HidesTheWorld = false;
    Task<> Thinking; // the player answers when this has ended
};

} // namespace Quillmere
