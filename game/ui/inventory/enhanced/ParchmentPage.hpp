#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/dialogue/IDialogPages.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

class PackView;

/// In the enhanced look all that there is to know of a thing stands on one sheet of parchment.
namespace ParchmentPage {

/// Adds it to an element, with the numbers of a thing that has some. Ends when it is there.
Task<> BuildAsync(std::shared_ptr<PackView> pack, RuntimeItemPtr item, DialogPlayPtr words, Ui::ElementPtr on);

} // namespace ParchmentPage

} // namespace Quillmere
