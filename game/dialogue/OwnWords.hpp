#pragma once

#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

/// Words of our own, on a page that looks like that of one of the old dialogues.
Task<> ShowOwnWords(std::shared_ptr<IDialogManager> dialogs, int like, std::string words, CancelToken token = {});

} // namespace Quillmere
