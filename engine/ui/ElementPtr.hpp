#pragma once

#include <memory>

namespace Quillmere::Ui {

class Element;

/// Include this header where elements are only passed on.
using ElementPtr = std::shared_ptr<Element>;

} // namespace Quillmere::Ui
