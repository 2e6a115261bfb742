#pragma once

#include "engine/ui/Element.hpp"
#include "engine/ui/drawing/TextLayout.hpp"

namespace Quillmere::Ui {

class Label : public Element {
public:
    using Element::Element;
    std::string_view Kind() const override { return "Label"; }

    /// Shows the text as it is, without reading tags.
    void SetText(std::string);
    void SetRuns(std::vector<TextRun>);
    std::string Text() const override;

    /// The width of a text on one line, with all blanks, in this label's style. 0 while the label is on no panel.
    float Width(std::string_view) const;

    void Draw(DrawList&) const override;

protected:
    Widths ContentWidths() const override;
    float ContentHeight(float width) const override;

private:
    TextStyle Letters() const;
    const TextLayout& Measured() const;

    std::vector<TextRun> _runs;
    mutable TextLayout _layout;
    mutable bool _isMeasured = false;
};

} // namespace Quillmere::Ui
