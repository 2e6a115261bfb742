#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

struct StartState;

namespace Ui {
class Panel;
}

namespace StartChooser {

/// Shows developers a list of places to begin.
Task<const StartState*> AskAsync(std::shared_ptr<Ui::Panel> panel);

} // namespace StartChooser

} // namespace Quillmere
