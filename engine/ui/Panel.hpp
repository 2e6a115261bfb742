#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {
class Renderer;
}

namespace Quillmere::Ui {

struct Font;
class StyleSheet;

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

    /// In pixels. The panel's units are such that 1600 by 1200 of them always fit.
    void SetWindow(int width, int height);
    void SetZoom(float);
    float PixelsPerUnit() const;
    Vec2 FromScreen(Vec2 pixels) const; // pixels count from the bottom left
    Vec2 ToScreen(Vec2 units) const;

    Element& Root() const { return *_root; }
    /// An empty root over the whole panel that ignores the pointer. Later ones of equal order cover earlier ones;
    /// Remove() closes it.
    ElementPtr Open(std::string name, float order);
    void SetOrder(const ElementPtr& document, float order);

    /// Later sheets win over earlier ones.
    void AddSheet(std::shared_ptr<const StyleSheet>);
    /// For all texts without a family of their own.
    void SetDefaultFont(std::shared_ptr<const Font>);

    /// Handlers run at once.
    void Feed(const PointerInput&);
    void RunTimers(double seconds);
    /// Styles, layout and GeometryChanged, again and again until nothing changes.
    void Update();
    void Draw(Renderer&);

    /// The topmost element that takes the pointer there. Null: the world is there.
    ElementPtr Pick(Vec2 point) const;
    void Focus(const ElementPtr&);
    ElementPtr Focused() const;
    /// As if the pointer came to the element, or left it; the next real movement decides anew.
    void SendEnter(const ElementPtr&);
    void SendLeave(const ElementPtr&);

    /// The tree, one line an element. Rectangles count from the panel's corner, or from that of `space`.
    std::string Describe(const Element* space = nullptr) const;
    /// One sentence. Empty: a click on its centre reaches it.
    std::string WhyNoClick(const Element&) const;

    /// Grows with everything that may look different: as long as it stands still, the last picture is right.
    std::uint64_t Looks() const { return _looks; }

private:
    friend class Element;

    ElementPtr _root;
    std::uint64_t _looks = 1;
    struct Drawing;
    std::shared_ptr<Drawing> _drawing; // fonts, letters and the last frame's stream
};

} // namespace Quillmere::Ui
