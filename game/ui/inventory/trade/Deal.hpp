#pragma once

#include "engine/base/Random.hpp"
#include "engine/tasks/Cancel.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <optional>

namespace Quillmere {

class GameSession;
class IDialogManager;

/// What purchases, sales and paid work need.
struct DealTools {
    std::shared_ptr<GameSession> Session;
    std::shared_ptr<IDialogManager> Dialogs;
    Quillmere::Dice Dice;
    CancelToken Life; // cancelling it ends a deal before anything is bought, sold or paid
};

/// The result of a deal. Without an item, no deal was made.
struct Deal {
    std::optional<RuntimeItem> Item; // the item as it was before the deal
    int Groats = 0;                  // what the party has earned; below 0 when it has paid

    explicit operator bool() const { return Item.has_value(); }
};

} // namespace Quillmere
