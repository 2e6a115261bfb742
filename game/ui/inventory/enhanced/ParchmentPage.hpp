#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/dialogue/IDialogPages.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

class PackView;

/// Shows an item's description and numbers on parchment, in the enhanced look.
namespace ParchmentPage {

/// `words` holds the description.
Task<> BuildAsync(std::shared_ptr<PackView> pack, RuntimeItemPtr item, DialogPlayPtr words, Ui::ElementPtr on);

} // namespace ParchmentPage

} // namespace Quillmere
