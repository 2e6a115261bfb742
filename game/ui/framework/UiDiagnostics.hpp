#pragma once

#include <string>

namespace Quillmere {

class InputLayerStack;

namespace Ui {
class Panel;
}

/// What developers ask when keys or clicks go astray.
namespace UiDiagnostics {

/// Which layers take the keys, and what is drawn on top of what.
std::string Describe(const InputLayerStack& layers, const Ui::Panel& panel);

} // namespace UiDiagnostics

} // namespace Quillmere
