#pragma once

#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

/// Shows a text of our own, on a page that looks like the old game's dialogue with the number `like`.
Task<> ShowOwnWords(std::shared_ptr<IDialogManager> dialogs, int like, std::string words, CancelToken token = {});

/// Tells the player that the game can't go on here, since his copy of the old game is damaged.
Task<> SayThatItStops(std::shared_ptr<IDialogManager> dialogs);

/// Runs a button's action. If it throws, SayThatItStops tells the player.
Task<> TryOrSayThatItStops(std::shared_ptr<IDialogManager> dialogs, std::function<Task<>()> run);

} // namespace Quillmere
