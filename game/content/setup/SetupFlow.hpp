#pragma once

#include "game/content/names/GameFilesCheck.hpp"

namespace Quillmere {

/// The cards of the first start. Help and Stuck lie at the side: the player comes back from them.
enum class SetupStep { Welcome, Find, Check, Help, Stuck };

/// Which card is shown, and what it tells. A call that doesn't fit the card changes nothing.
class SetupFlow {
public:
    SetupStep Step() const { return _step; }
    const std::optional<GameFilesReport>& Report() const { return _report; }
    const std::string& SourceName() const { return _sourceName; } // of what was picked; empty: nothing yet
    const std::string& Message() const { return _message; }       // such as why a pick failed
    bool CanPlay() const { return _step == SetupStep::Check && _report && _report->AllOk(); }

    /// `existing` reports on the copy that was played until now, if there is one.
    void Start(std::optional<GameFilesReport> existing);
    void Next();
    void Picked(std::string sourceName, GameFilesReport report);
    void PickFailed(std::string message) { _message = std::move(message); }
    void Cancelled() { _message.clear(); }
    void ChooseAgain();
    /// Shows any card. From one at the side `Back` leads to the card before.
    void Open(SetupStep card);
    void OpenHelp() { Open(SetupStep::Help); }
    void OpenStuck() { Open(SetupStep::Stuck); }
    void Back();

private:
    bool IsAtTheSide() const { return _step >= SetupStep::Help; }

    SetupStep _step = SetupStep::Welcome, _return = SetupStep::Welcome;
    std::optional<GameFilesReport> _report;
    std::string _sourceName, _message;
};

} // namespace Quillmere
