#pragma once

#include "engine/ui/Element.hpp"
#include "game/locations/rest/RestArt.hpp"
#include "game/locations/rest/ShadedPicture.hpp"

namespace Quillmere {

/// Draws the sundial of camps and inns.
class RestDialView {
public:
    /// `layer` must cover the whole screen of 1600 x 1200. Without `shaded`, the shadow has one flat colour.
    RestDialView(Ui::Element& layer, RestArt art, ShadedPicture shaded = {});

    /// Hours of the day; -1 for none.
    struct Hours {
        int Now = -1;
        int Highlighted = -1;
        int SpanStart = -1, SpanEnd = -1; // both ends included; may go past midnight
        int Target = -1;
    };
    void ShowHours(const Hours& hours);
    void ShowTime(int ticksOfDay);

private:
    class Shadow;

    const RestArt _art;
    std::shared_ptr<Shadow> _shadow;
    std::vector<Ui::ElementPtr> _stones;
};

} // namespace Quillmere
