#pragma once

#include "engine/ui/Element.hpp"

#include <span>

namespace Quillmere {

/// Moves elements of an old template into the boxes of an enhanced layout, and puts them back.
class MovedElements {
public:
    /// Whether the document has all these elements. If not, a warning in the log names `who`.
    static bool HasAll(std::string_view who, const Ui::Element& documentRoot, std::span<const std::string_view> names);

    /// Appends the element to a box, which decides its place. `clearSize` lets the box decide the size, too.
    void Move(const Ui::ElementPtr& element, const Ui::ElementPtr& into, std::string_view cls, bool clearSize);
    /// Puts the elements back where and as they were. Removes those whose old parent is gone.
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

    std::vector<Saved> _saved;
};

} // namespace Quillmere
