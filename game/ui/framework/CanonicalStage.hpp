#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/DesignFrame.hpp"

/// The stage is the element on which a screen is laid out, in pixels of its design: mostly 1600 x 1200, as all old
/// screens. It lies in the middle of the window and ignores the pointer.
namespace Quillmere::CanonicalStage {

inline constexpr std::string_view StageName = "OrvStage";

/// The first frame that a caller gives decides the stage's size. Until then the stage has the size of old screens.
Ui::ElementPtr GetOrCreate(const Ui::ElementPtr& documentRoot, std::optional<DesignFrame> frame = {});
Ui::ElementPtr Find(const Ui::ElementPtr& documentRoot);

struct StageFrame {
    DesignFrame Frame;
    bool IsFallback = false; // the size of old screens, since no caller has given another
};
std::optional<StageFrame> TryGetFrame(const Ui::Element& stage);

/// Where the stage lies on the window, in pixels from the bottom left. None before its first layout.
std::optional<Rect> ScreenRect(const Ui::Element& stage);
/// The part of an element that the player sees, on the stage. An element that its list hides has no size there, only
/// its middle.
Rect PartInSight(const Ui::Element& stage, const Ui::Element& element);
/// Where a stage of 1600 x 1200 lies in a window of this size: in the middle, as large as fits.
Rect ContainedRect(Vec2 window);

} // namespace Quillmere::CanonicalStage
