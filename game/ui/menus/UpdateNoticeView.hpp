#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

/// Tells over the title's first place that a newer release is out. It glows, and sparks fly.
namespace UpdateNoticeView {

struct Notice {
    Rect Under; // the place over which it stands, on the stage
    std::string Version;
    Handler<> Download;
};
/// Nothing happens while the document has one.
void Add(const Ui::ElementPtr& documentRoot, EnhancedArt& art, const Notice& notice);

} // namespace UpdateNoticeView

} // namespace Quillmere
