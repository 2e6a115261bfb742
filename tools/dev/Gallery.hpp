#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere::Tools {

/// One of everything: each property, widget and state of the toolkit, alive. Gives its document.
///
/// Its code shows how things are made; ./dev gallery draws it.
Ui::ElementPtr OpenGallery(Ui::Panel&);

} // namespace Quillmere::Tools
