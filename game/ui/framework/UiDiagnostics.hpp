#pragma once

#include <string>

namespace Quillmere {

class InputLayerStack;

namespace Ui {
class Panel;
}

namespace UiDiagnostics {

/// Tells developers which layers take the keys, and which documents of the panel cover others.
std::string Describe(const InputLayerStack& layers, const Ui::Panel& panel);

} // namespace UiDiagnostics

} // namespace Quillmere
