#pragma once

#include <string>

namespace Quillmere {

class InputLayerStack;

namespace Ui {
class Panel;
}

/// For developers.
namespace UiDiagnostics {

/// Who owns the keys, and what is drawn on top of what.
std::string Describe(const InputLayerStack& layers, const Ui::Panel& panel);

} // namespace UiDiagnostics

} // namespace Quillmere
