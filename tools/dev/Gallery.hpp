#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere::Tools {

/// Opens a document with each property, widget and state of the interface.
///
/// The source shows how things are made; ./dev gallery draws it.
Ui::ElementPtr OpenGallery(Ui::Panel&);

} // namespace Quillmere::Tools
