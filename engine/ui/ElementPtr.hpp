#pragma once

#include <memory>

namespace Quillmere::Ui {

class Element;

/// For headers that only hand elements on.
using ElementPtr = std::shared_ptr<Element>;

} // namespace Quillmere::Ui
