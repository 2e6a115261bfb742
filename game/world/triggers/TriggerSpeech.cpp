/*
 * Queues dialogues so that each starts after the one asked for before it has ended, and cancels
 * those still waiting when the party leaves the zone.
 */
#include "game/world/triggers/TriggerSpeech.hpp"

#include "engine/tasks/Completion.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

template <class T>
Task<T> TriggerSpeech::InTurn(std::function<Task<T>()> speak)
{
    const auto turn = std::make_shared<Completion<>>();
    // There is no wait between reading and replacing _latest, so two calls can't follow the same
    // dialogue: B waits for A, and C waits for B.
    const Task<> before = std::exchange(_latest, turn->AsTask());
    // The turn is also set after a failure or a cancellation; otherwise later dialogues would wait
    // for ever.
    co_return co_await Finally(
        [&]() -> Task<T> {
            co_await before;
            Left().ThrowIfCancelled();
            const Task<T> speech = speak();
            co_await speech.Ended();
            Left().ThrowIfCancelled(); // an answer doesn't count after the party has left
            co_return speech.Result();
        },
        [turn] { turn->Set(); });
}

void TriggerSpeech::Say(int dialog)
{
    if (dialog != 0)
        Forget(SayAsync(dialog), Logger::For<TriggerSpeech>());
}

Task<> TriggerSpeech::SayAsync(int dialog)
{
    co_await InTurn<int>(
        [this, dialog] { return dialog != 0 ? _dialogs->ShowById(dialog, Left()) : Start([] { return 0; }); });
}

Task<bool> TriggerSpeech::ConfirmAsync(int dialog)
{
    return InTurn<bool>([this, dialog] { return _dialogs->ShowConfirmById(dialog, {}, Left()); });
}

Task<int> TriggerSpeech::ChooseAsync(int dialog)
{
    return InTurn<int>([this, dialog] { return _dialogs->ShowChoiceIndexById(dialog, Left()); });
}

} // namespace Quillmere
