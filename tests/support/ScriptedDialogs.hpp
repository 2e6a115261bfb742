#pragma once

#include "game/dialogue/IDialogManager.hpp"

#include <map>

namespace Quillmere {

/// Stands in for dialogues and for the player who reads them: remembers which were shown, and answers from a list. What
/// isn't on it is answered with 0, which is yes.
class ScriptedDialogs final : public IDialogManager, public OwnsFlows {
public:
    explicit ScriptedDialogs(std::map<int, int> answers = {}) : _answers(std::move(answers)) {}

    Task<int> ShowById(int id, CancelToken) override
    {
        Shown.push_back(id);
        co_return _answers[id];
    }

    std::vector<int> Shown;

private:
    std::map<int, int> _answers;
};

} // namespace Quillmere
