/*
 * Puts a label on the stage for each described text that isn't empty, in the letters it is given
 * and with classes for titles and centred texts. It keeps no record of them, so a second call adds
 * them again.
 */
#include "game/ui/framework/templates/MenuLabelRenderer.hpp"

#include "engine/ui/widgets/Label.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

void MenuLabelRenderer::BuildLabels(const LabelSet& set, Ui::Element& stage, int canvasWidth,
                                    const GameFontText& letters)
{
    const auto px = [](int value) { return Ui::Px(static_cast<float>(value)); };
    for (const Label& described : set.Labels) {
        if (described.Text.empty())
            continue;
        const bool isCentered = Has(described.Attributes, LabelAttributes::Centered);
        const auto label = letters.Write(described.Text);
        label->SetClass("req-label");
        label->SetClass("req-label--title", described.Role == LabelRole::Title);
        label->SetClass("req-label--centered", isCentered);
        // A centred label starts at the left edge and spans the whole canvas, so its XPosition
        // isn't used.
        label->Style().Top(px(described.YPosition)).Left(px(isCentered ? 0 : described.XPosition));
        if (isCentered)
            label->Style().Width(px(canvasWidth));
        stage.Add(label);
    }
}

} // namespace Quillmere
