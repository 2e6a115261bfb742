#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

/// A glowing notice over the title's first place: a newer release is out.
namespace UpdateNoticeView {

struct Notice {
    Rect Under; // the place over which it stands, on the stage
    std::string Version;
    Handler<> Download;
};
/// Does nothing while the document has a notice.
void Add(const Ui::ElementPtr& documentRoot, EnhancedArt& art, const Notice& notice);

} // namespace UpdateNoticeView

} // namespace Quillmere
