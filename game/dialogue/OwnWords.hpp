#pragma once

#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

/// Shows words of our own. The page looks like that of an old dialogue, given by its number.
Task<> ShowOwnWords(std::shared_ptr<IDialogManager> dialogs, int like, std::string words, CancelToken token = {});

/// Tells the player that the game can't go on here, since the copy is damaged.
Task<> SayThatItStops(std::shared_ptr<IDialogManager> dialogs);

/// Does what a button is for. Calls SayThatItStops when that fails.
Task<> TryOrSayThatItStops(std::shared_ptr<IDialogManager> dialogs, std::function<Task<>()> run);

} // namespace Quillmere
