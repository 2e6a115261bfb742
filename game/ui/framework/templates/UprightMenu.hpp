#pragma once

#include "engine/scene/Component.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

/// In an upright window there is room above and below an old menu. So what lies between its first place and its last
/// one is spread until a finger hits each, and the picture behind it grows there. In a wide window it does so only for
/// fingers, which pull the menu along where it has become too high. Other windows show it as it was.
class UprightMenu final : public Component {
public:
    /// Around a stage that may be higher than the window: fingers pull it along, and it follows the focus.
    static Ui::ElementPtr PutIntoView(const Ui::ElementPtr& stage);

    void OnDisable() override;
    void Update() override;

private:
    /// From the top of the first place to the end of the last one, on the old screen.
    struct Spread {
        float from = 0, to = 0, factor = 1;

        float Of(float y) const { return y + std::clamp(y - from, 0.f, to - from) * (factor - 1); }
        bool operator==(const Spread&) const = default;
    };
    struct Place {
        std::weak_ptr<Ui::Element> element;
        float top = 0;
        std::optional<float> height;
        float topNow = 0; // else somebody else has moved it since
    };

    void FindPlaces(const Ui::Element& stage);
    Spread Measure(const Ui::Element& stage, const Rect& window) const;
    static void Move(Place& place, const Spread& spread, float finger);
    /// What is left out of it lies below the last place.
    void StretchPicture(Ui::Element& stage, const Spread& spread, float leftOut);
    void LetScroll(const Ui::ElementPtr& stage, const Ui::ElementPtr& root, bool isTooHigh);

    std::vector<Place> _places;
    std::array<Ui::ElementPtr, 3> _picture; // above them, behind them, below them
    Ui::ElementPtr _view;                   // around a stage that is too high
};

} // namespace Quillmere
