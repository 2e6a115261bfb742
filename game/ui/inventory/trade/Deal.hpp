#pragma once

#include "engine/base/Random.hpp"
#include "engine/tasks/Cancel.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <optional>

namespace Quillmere {

class GameSession;
class IDialogManager;

/// What deals work with. They need no screen.
struct DealTools {
    std::shared_ptr<GameSession> Session;
    std::shared_ptr<IDialogManager> Dialogs;
    Quillmere::Dice Dice;
    CancelToken Life; // when it fires, a deal ends as cancelled, and nothing has changed hands
};

/// What came of a deal: nothing without an item. Money and goods change hands in the same moment.
struct Deal {
    std::optional<RuntimeItem> Item; // as it was before
    int Groats = 0;                  // for the party's purse; below 0 it has paid

    explicit operator bool() const { return Item.has_value(); }
};

} // namespace Quillmere
