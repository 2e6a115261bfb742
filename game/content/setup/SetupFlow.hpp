#pragma once

#include "game/content/names/GameFilesCheck.hpp"

namespace Quillmere {

/// The cards of the set-up screen.
enum class SetupStep { Welcome, Find, Check, Help, Stuck };

/// Keeps the current card and its contents. Next, ChooseAgain and Back only work on cards with such a button.
class SetupFlow {
public:
    SetupStep Step() const { return _step; }
    const std::optional<GameFilesReport>& Report() const { return _report; }
    const std::string& SourceName() const { return _sourceName; } // the picked file or folder; empty: none yet
    const std::string& Message() const { return _message; }       // such as why a pick failed
    bool CanPlay() const { return _step == SetupStep::Check && _report && _report->AllOk(); }

    /// `existing` reports on the copy that was played until now. None at the first start.
    void Start(std::optional<GameFilesReport> existing);
    void Next();
    void Picked(std::string sourceName, GameFilesReport report);
    void PickFailed(std::string message) { _message = std::move(message); }
    void Cancelled() { _message.clear(); }
    void ChooseAgain();
    /// Shows a card. When Help and Stuck lead to each other, `Back` still returns to the card before both.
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
