#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

/// A frame of carved stone around a part of a screen, with straps of leather over it. Draw it again whenever its place
/// may have changed: it is only painted anew when it has.
class StoneFrame {
public:
    /// The frame lies in `host`, beneath `under` if that is given, else above all that is there.
    StoneFrame(std::shared_ptr<EnhancedArt> art, Ui::ElementPtr host, Ui::ElementPtr under = {});
    StoneFrame(const StoneFrame&) = delete;
    ~StoneFrame() { Release(); }

    /// Stays around a sheet of parchment wherever that lies, strapped to it, for as long as the frame is kept.
    static std::shared_ptr<StoneFrame> Around(std::shared_ptr<EnhancedArt> art, const Ui::ElementPtr& sheet);

    /// Parts two panels.
    struct Bar {
        float Middle = 0, Width = 0;

        bool operator==(const Bar&) const = default;
    };
    /// `band` is how wide the stone is.
    void Draw(const Rect& outer, float band, std::optional<Bar> bar = {});

    struct Spot {
        Vec2 Center;
        bool OnHorizontalBand = false;
        float Across = 0; // how wide the stone is there; 0: as wide as the band

        bool operator==(const Spot&) const = default;
    };
    struct Sides {
        bool Top = true, Bottom = true, Left = true, Right = true;
    };
    static void AddSides(std::vector<Spot>& spots, const Rect& outer, float band, const Sides& sides);
    static void AddMiddle(std::vector<Spot>& spots, const Rect& outer, const Bar& bar);
    /// One strap for each spot.
    void Strap(const std::vector<Spot>& spots, float band);

    /// Takes the frame and its straps away, until it is drawn again.
    void Release();

    struct Shape {
        Rect Outer;
        float Band = 0;
        std::optional<StoneFrame::Bar> Bar;
        float Density = 1; // pixels per unit

        bool operator==(const Shape&) const = default;
    };

private:
    const std::shared_ptr<EnhancedArt> _art;
    const Ui::ElementPtr _host, _under;
    Ui::ElementPtr _frame;
    std::vector<Ui::ElementPtr> _straps;
    std::optional<Shape> _drawn;
};

} // namespace Quillmere
