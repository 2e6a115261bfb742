#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

/// A knob on a groove, from 0 at the left to 1 at the right. A press puts the knob there. Handle CaptureLost to hear
/// when the player lets go.
///
/// The groove is the element's background. The knob is drawn in `color`, as high as the content box.
class Slider : public Element {
public:
    explicit Slider(std::string name = {});
    std::string_view Kind() const override { return "Slider"; }

    float Value() const { return _value; }
    void SetValue(float);
    /// Runs when the player or the program sets another value.
    void OnChange(Handler<float>);

    void Draw(DrawList&) const override;

private:
    void Follow(const PointerEvent&);

    float _value = 0, _before = 0;
    std::vector<Handler<float>> _handlers;
};

} // namespace Quillmere::Ui
