#pragma once

#include "engine/ui/Element.hpp"
#include "engine/ui/drawing/TextLayout.hpp"

namespace Quillmere::Ui {

/// A text. It takes the pointer like any element, unless it is told to ignore it.
class Label : public Element {
public:
    using Element::Element;
    std::string_view Kind() const override { return "Label"; }

    /// Nothing in it is read as a tag.
    void SetText(std::string);
    void SetRuns(std::vector<TextRun>);
    /// Without styles.
    std::string Text() const override;

    /// In panel units: how wide a text is on one line, blanks kept, in this label's style. 0 off the panel, where
    /// there are no fonts.
    float Width(std::string_view) const;

    void Draw(DrawList&) const override;

protected:
    Widths ContentWidths() const override;
    float ContentHeight(float width) const override;

private:
    TextStyle Letters() const;
    const TextLayout& Measured() const;

    std::vector<TextRun> _runs;
    mutable TextLayout _layout; // in the style in which it was asked for last
    mutable bool _isMeasured = false;
};

} // namespace Quillmere::Ui
