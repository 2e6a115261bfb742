#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/DesignFrame.hpp"

/// The stage of a document: the element on which a screen is laid out in the pixels of its design, mostly the 1600 by
/// 1200 of all old screens. It lies in the middle of the document and ignores the pointer.
namespace Quillmere::CanonicalStage {

inline constexpr std::string_view StageName = "OrvStage";

/// Makes the stage when there is none. Without a frame it gets the old screens', until a call brings a better one; a
/// frame that was given once stays.
Ui::ElementPtr GetOrCreate(const Ui::ElementPtr& documentRoot, std::optional<DesignFrame> frame = {});
/// Null when there is none.
Ui::ElementPtr Find(const Ui::ElementPtr& documentRoot);

struct StageFrame {
    DesignFrame Frame;
    bool IsFallback = false; // no call has given one
};
std::optional<StageFrame> TryGetFrame(const Ui::Element& stage);

/// The stage on the window, in pixels from the bottom left. None before its first layout.
std::optional<Rect> ScreenRect(const Ui::Element& stage);
/// Where the old screen lies in a window: as large as fits, in the middle.
Rect ContainedRect(Vec2 window);

} // namespace Quillmere::CanonicalStage
