#pragma once

#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

/// Words of our own, on a page that looks like that of one of the old dialogues.
Task<> ShowOwnWords(std::shared_ptr<IDialogManager> dialogs, int like, std::string words, CancelToken token = {});

/// That the game can't go on here: the copy is damaged.
Task<> SayThatItStops(std::shared_ptr<IDialogManager> dialogs);

/// Does what a button is for, or says that.
Task<> TryOrSayThatItStops(std::shared_ptr<IDialogManager> dialogs, std::function<Task<>()> run);

} // namespace Quillmere
