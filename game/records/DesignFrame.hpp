#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

namespace Quillmere {

enum class LayoutFit {
    Contain, // a screen keeps its proportions and is scaled to fit the display
    Fill,    // a screen fills the whole display
};
BOOST_DESCRIBE_ENUM(LayoutFit, Contain, Fill)

/// The size for which a screen was designed.
struct DesignFrame {
    int Width = 0;
    int Height = 0;
    LayoutFit Fit = LayoutFit::Contain;

    bool operator==(const DesignFrame&) const = default;
};
BOOST_DESCRIBE_STRUCT(DesignFrame, (), (Width, Height, Fit))

} // namespace Quillmere
