#pragma once

#include "engine/ui/Element.hpp"

#include <span>

namespace Quillmere {

/// Elements of an old template that an enhanced layout has taken into boxes of its own, and how to put them back.
class MovedElements {
public:
    /// Whether a document has them all; else the old screen stays, and a line in the log says so. `who` would move
    /// them.
    static bool HasAll(std::string_view who, const Ui::Element& documentRoot, std::span<const std::string_view> names);

    /// Appends the element to a box, which lays it out. `clearSize` takes away its own width and height, too.
    void Move(const Ui::ElementPtr& element, const Ui::ElementPtr& into, std::string_view cls, bool clearSize);
    /// Puts all back where they were, and as they were. Those whose parent is gone are dropped.
    void RestoreAll();

private:
    struct Saved {
        Ui::ElementPtr Element;
        std::weak_ptr<Ui::Element> Parent;
        std::size_t Index;
        std::string Class;
        std::optional<Ui::Position> Position;
        std::optional<Ui::Length> Left, Top, Width, Height;
        std::optional<Ui::Picture> Background;
        std::optional<Ui::Lengths> Translate;
        std::optional<Vec2> Scale;
        Ui::Picking Picking;
    };

    std::vector<Saved> _saved; // in order
};

} // namespace Quillmere
