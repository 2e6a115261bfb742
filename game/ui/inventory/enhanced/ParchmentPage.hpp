#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/dialogue/IDialogPages.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

class PackView;

/// All that there is to know of a thing, on a sheet of parchment. For the enhanced look.
namespace ParchmentPage {

/// Adds the sheet to an element.
Task<> BuildAsync(std::shared_ptr<PackView> pack, RuntimeItemPtr item, DialogPlayPtr words, Ui::ElementPtr on);

} // namespace ParchmentPage

} // namespace Quillmere
