#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

/// A frame of carved stone around a part of a screen, with leather straps over it. Call Draw whenever the frame's place
/// may have changed: Draw paints only if it has.
class StoneFrame {
public:
    /// The frame lies in `host`, just beneath the child `under`. If `under` is null, it lies above all children.
    StoneFrame(std::shared_ptr<EnhancedArt> art, Ui::ElementPtr host, Ui::ElementPtr under = {});
    StoneFrame(const StoneFrame&) = delete;
    ~StoneFrame() { Release(); }

    /// Makes a frame that stays around the sheet wherever that moves, as long as the caller keeps the frame.
    static std::shared_ptr<StoneFrame> Around(std::shared_ptr<EnhancedArt> art, const Ui::ElementPtr& sheet);

    /// An upright bar of stone between two panels.
    struct Bar {
        float Middle = 0, Width = 0;

        bool operator==(const Bar&) const = default;
    };
    /// `band` is the width of the stone.
    void Draw(const Rect& outer, float band, std::optional<Bar> bar = {});

    /// The place of a strap.
    struct Spot {
        Vec2 Center;
        bool OnHorizontalBand = false;
        float Across = 0; // width of the stone under the strap; 0: the band's width

        bool operator==(const Spot&) const = default;
    };
    struct Sides {
        bool Top = true, Bottom = true, Left = true, Right = true;
    };
    static void AddSides(std::vector<Spot>& spots, const Rect& outer, float band, const Sides& sides);
    static void AddMiddle(std::vector<Spot>& spots, const Rect& outer, const Bar& bar);
    void Strap(const std::vector<Spot>& spots, float band);

    /// Removes the frame and its straps until they are drawn again.
    void Release();

    struct Shape {
        Rect Outer;
        float Band = 0;
        std::optional<StoneFrame::Bar> Bar;
        float Density = 1; // pixels of the window per unit of length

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
