#pragma once

#include "engine/ui/Element.hpp"
#include "game/locations/rest/RestArt.hpp"
#include "game/locations/rest/ShadedPicture.hpp"

namespace Quillmere {

/// The sundial of camps and inns: a stone for each hour, and a shadow that wanders with the time of day.
class RestDialView {
public:
    /// The layer covers the stage. The shadow shows the shaded picture; without one, plain ink.
    RestDialView(Ui::Element& layer, RestArt art, ShadedPicture shaded = {});

    /// Hours of the day; -1 for none.
    struct Hours {
        int Now = -1;
        int Highlighted = -1;
        int SpanStart = -1, SpanEnd = -1; // with both ends; may go past midnight
        int Target = -1;
    };
    void ShowHours(const Hours& hours);
    /// Where the sun stands, in ticks of the day.
    void ShowTime(int ticksOfDay);

private:
    class Shadow;

    const RestArt _art;
    std::shared_ptr<Shadow> _shadow;
    std::vector<Ui::ElementPtr> _stones; // by hour
};

} // namespace Quillmere
