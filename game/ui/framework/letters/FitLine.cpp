/*
 * Shrinks a label's letters in proportion whenever its geometry changes and its text is too wide:
 * 20 px letters that need 200 px but have 150 become 15 px. They don't grow again.
 */
#include "game/ui/framework/letters/FitLine.hpp"

#include <cmath>

namespace Quillmere {

void FitLine(Ui::Label& label, float room)
{
    label.Style().WhiteSpace(Ui::WhiteSpace::NoWrap);
    label.On<Ui::GeometryChanged>([&label, room](Ui::GeometryChanged& event) {
        const float width = label.Width(label.Text()), most = room > 0 ? room : event.after.width;
        if (width > most && most > 0)
            label.Style().FontSize(Ui::Px(std::floor(label.Resolved().fontSize.value * most / width)));
    });
}

} // namespace Quillmere
