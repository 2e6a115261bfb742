/*
 * Moves the set-up screen between its cards and keeps what they show, without drawing anything
 * itself.
 */
#include "game/content/setup/SetupFlow.hpp"

namespace Quillmere {

void SetupFlow::Start(std::optional<GameFilesReport> existing)
{
    _step = existing ? SetupStep::Check : SetupStep::Welcome;
    _report = std::move(existing);
    _message.clear();
}

void SetupFlow::Next()
{
    if (_step == SetupStep::Welcome)
        _step = SetupStep::Find;
}

void SetupFlow::Picked(std::string sourceName, GameFilesReport report)
{
    _sourceName = std::move(sourceName);
    _report = std::move(report);
    _message.clear();
    _step = SetupStep::Check;
}

void SetupFlow::ChooseAgain()
{
    // The old report stays until the next pick replaces it.
    if (_step != SetupStep::Check)
        return;
    _message.clear();
    _step = SetupStep::Find;
}

void SetupFlow::Open(SetupStep card)
{
    // On the way from Find to Help to Stuck, _return stays Find.
    if (!IsAtTheSide())
        _return = _step;
    _step = card;
}

void SetupFlow::Back()
{
    if (IsAtTheSide())
        _step = _return;
}

} // namespace Quillmere
