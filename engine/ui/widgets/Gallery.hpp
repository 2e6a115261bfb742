#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere::Ui {

/// One of everything: each property, widget and state of the toolkit, alive. Gives its document.
///
/// Its code shows how things are made; ./dev gallery draws it.
ElementPtr OpenGallery(Panel&, float order = 0);

} // namespace Quillmere::Ui
