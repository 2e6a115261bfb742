#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {
class Renderer;
}

namespace Quillmere::Ui {

struct Font;
class Cascade;
class FontFace;
class Pointers;
class StyleSheet;
class Timers;

/// Everything that lies flat on the screen: one tree of elements over the whole window.
///
/// The root's children are the documents, lowest order first. A frame is: Feed for each device event, then the game,
/// RunTimers, Update, Draw. Works without a window and without a renderer; only Draw needs one.
class Panel {
public:
    Panel();
    ~Panel();
    Panel(const Panel&) = delete;
    Panel& operator=(const Panel&) = delete;

    /// The size is in pixels. The panel's units are such that 1600 by 1200 of them always fit.
    void SetWindow(int width, int height, float dotsPerInch = 96);
    void SetZoom(float);
    float PixelsPerUnit() const;
    Vec2 FromScreen(Vec2 pixels) const; // pixels count from the bottom left
    Vec2 ToScreen(Vec2 units) const;
    /// How far a finger may slip, in units, and still tap.
    float FingerSlack() const;
    /// The size, in units, of what a finger hits easily.
    float FingerSize() const { return 4.4f * FingerSlack(); }

    Element& Root() const { return *_root; }
    /// Opens a document: an empty element over the whole panel that ignores pointers. It covers those of a lower order,
    /// and earlier ones of the same order. Its Remove() closes it.
    ElementPtr Open(std::string name, float order);
    void SetOrder(const ElementPtr& document, float order);
    struct Layer {
        std::string Name;
        float SortingOrder = 0;
    };
    /// The documents that are displayed, the topmost last.
    std::vector<Layer> Layers() const;

    /// Later sheets win over earlier ones.
    void AddSheet(std::shared_ptr<const StyleSheet>);
    /// Sets the font for all texts without a family.
    void SetDefaultFont(std::shared_ptr<const Font>);
    /// Sets the font that styles call `family`.
    void AddFont(std::string family, std::shared_ptr<const Font>);
    /// The font of a family. The default font for "" and for an unknown family.
    const std::shared_ptr<const Font>& FindFont(std::string_view family) const;
    /// The face for letters that a font lacks. It comes with the program, and is the default font at first.
    const std::shared_ptr<const FontFace>& LastFace() const;

    /// Calls the elements' handlers at once.
    void Feed(const PointerInput&);
    void RunTimers(double seconds);
    /// Computes styles and layout, and sends GeometryChanged, until nothing changes any more.
    void Update();
    void Draw(Renderer&);

    /// The topmost element at this point that doesn't ignore pointers. Null where the world is seen.
    ElementPtr Pick(Vec2 point) const;
    /// Where a finger that lands at this point means to press. Things that are smaller than a finger also count when it
    /// lands beside them, the nearest one first.
    Vec2 AimOfFinger(Vec2 point) const;
    void Focus(const ElementPtr& element) { Focus(element, false); }
    bool CanFocus(const Element&) const;
    ElementPtr Focused() const;
    /// These act as if the pointer came to the element, or left it. The next real movement decides anew.
    void SendEnter(const ElementPtr&);
    void SendLeave(const ElementPtr&);

    /// A line for each element: kind, name, classes, [x y width height], text, state. With `from`, only that element
    /// and what is in it, with rectangles in its space.
    std::string Describe(const Element* from = nullptr) const;
    /// A sentence that says why a click on the element's centre does nothing. Empty when the click works.
    std::string WhyNoClick(const Element&) const;

    /// Grows when anything may look different: as long as it stays the same, the last picture is right.
    std::uint64_t Looks() const { return _looks; }

private:
    friend class Element;
    friend class Pointers;

    void RefreshStyles(Element&);
    ElementPtr PlaceAll();
    bool IsCalm() const;
    void LooksChanged() { ++_looks; }

    ElementPtr PickIn(Element&, Vec2 point) const;
    static bool IsShown(const Element&);
    static const Element* ClipAround(const Element&, Vec2 point);
    static bool IsInside(const Element&, Vec2 point);
    static bool IsPressable(const Element&);
    static const Element* PressedWith(const Element* touched);
    void Focus(const ElementPtr&, bool isPress);
    void FocusNearest(const Element& target);

    int _width = 1600, _height = 1200; // pixels
    float _dotsPerInch = 96;
    float _zoom = 1;
    ElementPtr _root;
    std::unique_ptr<Cascade> _cascade;
    std::unique_ptr<Pointers> _pointers;
    std::unique_ptr<Timers> _timers;
    ElementPtr _focused;
    bool _isRestless = false; // the last update found no end
    std::uint64_t _looks = 1;

    struct Drawing;
    static std::shared_ptr<Drawing> MakeDrawing();
    std::shared_ptr<Drawing> _drawing = MakeDrawing();
};

} // namespace Quillmere::Ui
