#include "game/core/flow/QuitQuestion.hpp"

#include "engine/platform/IWindow.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

void QuitQuestion::Initialize()
{
    _closed = _needs.Window->Closed.Connect([this] { CloseWindow(); });
}

bool QuitQuestion::IsPlaying() const
{
    return _needs.World().IsBuilt() || (_needs.Session->IsActive() && _needs.Flow().Busy());
}

void QuitQuestion::CloseWindow()
{
    _needs.Exit->IsWanted |= !IsPlaying();
    if (_needs.Exit->IsWanted)
        return;
    _needs.Window->ComeForward(); // it may be closed from the task bar, or among small pictures of all windows
    if (FrameLoop::Current().StandsStill()) // it asks already
        return;
    Forget([this]() -> Task<> {
        const Task<> question = AskAsync();
        co_await question.Ended();
        _needs.Exit->IsWanted |= question.Status() == TaskStatus::Faulted; // or the window could never be closed
    });
}

Task<> QuitQuestion::AskAsync()
{
    constexpr int reallyQuit = 110;
    const auto dialogs = _needs.Dialogs();
    const Connection pointer = _needs.Pointer->Show();
    FrameLoop::Current().StandStill();
    const int answer =
        co_await Finally([&] { return dialogs->ShowChoiceIndexById(reallyQuit); }, [] { FrameLoop::Current().GoOn(); });
    _needs.Exit->IsWanted |= answer <= 0; // yes, or a damaged copy can't even ask
}

} // namespace Quillmere
