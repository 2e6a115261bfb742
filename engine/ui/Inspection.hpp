#pragma once

#include <string>

namespace Quillmere::Ui {

class Element;

/// What to call an element in a sentence: `Button #button_57 .text-button`.
std::string Title(const Element&);

} // namespace Quillmere::Ui
