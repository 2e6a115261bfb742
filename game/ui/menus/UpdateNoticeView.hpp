#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

/// A glowing notice on the title: a newer release is out.
namespace UpdateNoticeView {

struct Notice {
    Rect Under; // the button above which the notice stands, in pixels of 1600 x 1200
    std::string Version;
    Handler<> Download;
};
/// Does nothing if the document has a notice already.
void Add(const Ui::ElementPtr& documentRoot, EnhancedArt& art, const Notice& notice);

} // namespace UpdateNoticeView

} // namespace Quillmere
