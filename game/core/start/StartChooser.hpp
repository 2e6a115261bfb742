#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

struct StartState;

namespace Ui {
class Panel;
}

namespace StartChooser {

/// Asks a developer where to begin. The next time this choice is marked.
Task<const StartState*> AskAsync(std::shared_ptr<Ui::Panel> panel);

} // namespace StartChooser

} // namespace Quillmere
