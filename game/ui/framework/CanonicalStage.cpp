/*
 * Puts one stage element into a document and computes where it and its content appear. GetOrCreate
 * looks for an existing stage first and builds one only when there is none. A State in the
 * element's `data` remembers the frame and whether it is only the fallback, so a later caller can
 * still set the size as long as no other frame has replaced that fallback.
 */
#include "game/ui/framework/CanonicalStage.hpp"

#include "engine/base/Log.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/Canonical.hpp"

namespace Quillmere {

namespace {
constexpr DesignFrame OldScreen{Canonical::Width, Canonical::Height, LayoutFit::Contain};

/// Stored in the stage's `data`.
struct State {
    CanonicalStage::StageFrame frame;
    bool isMisused = false; // the log has named a caller from within the stage
};

std::string Describe(const DesignFrame& frame)
{
    return fmt::format("{}x{}/{}", frame.Width, frame.Height, frame.Fit == LayoutFit::Fill ? "Fill" : "Contain");
}

void ApplyFrame(Ui::Element& stage, DesignFrame frame)
{
    // The root is a flex column, which would otherwise squeeze a stage that is taller than the
    // window.
    stage.Style().FlexGrow(0).FlexShrink(0);
    // Fill follows the size of the root, so the frame's numbers are neither checked nor used.
    if (frame.Fit == LayoutFit::Fill) {
        stage.Style().Width(Ui::Percent(100)).Height(Ui::Percent(100));
        return;
    }
    if (frame.Width < 1 || frame.Height < 1) {
        Log("").Write(LogLevel::Warning,
                      fmt::format("CanonicalStage: DesignFrame has non-positive dimensions ({}x{}); falling back to "
                                  "canonical {}x{}.",
                                  frame.Width, frame.Height, OldScreen.Width, OldScreen.Height));
        frame = OldScreen;
    }
    stage.Style().Width(Ui::Px(static_cast<float>(frame.Width))).Height(Ui::Px(static_cast<float>(frame.Height)));
}

void Reconcile(Ui::Element& stage, const DesignFrame& frame)
{
    // Needs the State that GetOrCreate stores: std::any_cast throws for an element without one.
    CanonicalStage::StageFrame& known = std::any_cast<State&>(stage.data).frame;
    if (known.Frame == frame)
        return;
    if (!known.IsFallback) {
        Log("").Write(LogLevel::Warning, fmt::format("CanonicalStage: conflicting DesignFrame for an already-built "
                                                     "stage — keeping {}, ignoring {}.",
                                                     Describe(known.Frame), Describe(frame)));
        return;
    }
    ApplyFrame(stage, frame);
    // IsFallback becomes false here, which locks the size: once 1920x1080 has replaced the
    // fallback, a call with 800x600 only logs a warning.
    known = {frame};
}

/// Finds the stage for a caller that has passed an element on it.
Ui::ElementPtr FindAround(const Ui::Element& inside)
{
    for (Ui::Element* above = inside.Parent(); above; above = above->Parent()) {
        if (above->Name() != CanonicalStage::StageName)
            continue;
        // std::exchange sets the flag as it reads it, so the error is logged once for each stage.
        // An element without a State isn't logged, but is still returned.
        if (auto* const state = std::any_cast<State>(&above->data); state && !std::exchange(state->isMisused, true))
            Log("").Write(LogLevel::Error,
                          fmt::format("CanonicalStage: resolved the stage by climbing out of '{}', which is inside the "
                                      "stage. The geometry is correct, but pass the document root or the stage.",
                                      inside.Name()));
        return above->shared_from_this();
    }
    return nullptr;
}
} // namespace

Ui::ElementPtr CanonicalStage::Find(const Ui::ElementPtr& documentRoot)
{
    if (!documentRoot)
        return nullptr;
    if (const Ui::ElementPtr stage = documentRoot->Find(StageName))
        return stage;
    return FindAround(*documentRoot);
}

Ui::ElementPtr CanonicalStage::GetOrCreate(const Ui::ElementPtr& documentRoot, std::optional<DesignFrame> frame)
{
    if (!documentRoot)
        return nullptr;
    if (const Ui::ElementPtr stage = Find(documentRoot)) {
        if (frame)
            Reconcile(*stage, *frame);
        return stage;
    }
    documentRoot->Style()
        .Position(Ui::Position::Absolute)
        .Inset(Ui::Px(0))
        .FlexDirection(Ui::FlexDirection::Column)
        .AlignItems(Ui::Align::Center)
        .JustifyContent(Ui::Justify::Center);
    const auto stage = Ui::Inert(std::string(StageName));
    // Without a frame the stage is marked as a fallback, so that Reconcile may still resize it.
    stage->data = State{{frame.value_or(OldScreen), !frame}};
    ApplyFrame(*stage, frame.value_or(OldScreen));
    documentRoot->Add(stage);
    return stage;
}

auto CanonicalStage::TryGetFrame(const Ui::Element& stage) -> std::optional<StageFrame>
{
    const auto* const state = std::any_cast<State>(&stage.data);
    return state ? std::optional(state->frame) : std::nullopt;
}

std::optional<Rect> CanonicalStage::ScreenRect(const Ui::Element& stage)
{
    const Ui::Panel* const panel = stage.Host();
    const Rect bound = stage.Bound();
    if (!panel || !(bound.width > 0 && bound.height > 0))
        return {};
    // The lower edge is converted, since the result counts from the bottom left of the window.
    const Vec2 corner = panel->ToScreen({bound.x, bound.Bottom()});
    return Rect{corner.x, corner.y, bound.width * panel->PixelsPerUnit(), bound.height * panel->PixelsPerUnit()};
}

Rect CanonicalStage::PartInSight(const Ui::Element& stage, const Ui::Element& element)
{
    const Rect whole = element.Bound();
    Rect seen = whole;
    // Starts at the parent, since an element's own overflow clips its children and not itself. The
    // walk goes on above the stage up to the root, so clipping there counts too.
    for (const Ui::Element* around = element.Parent(); around; around = around->Parent()) {
        if (around->Resolved().overflow == Ui::Overflow::Hidden)
            seen = seen.Intersect(around->OnPanel().Bound(around->PaddingBox()));
    }
    // An element scrolled fully out of its list keeps a place: the middle of its unclipped bounds.
    if (!(seen.width > 0 && seen.height > 0))
        seen = {whole.Centre().x, whole.Centre().y, 0, 0};
    // Up to here everything is in panel coordinates; the inverse takes the result into those of
    // the stage.
    return stage.OnPanel().Inverse().Bound(seen);
}

Rect CanonicalStage::ContainedRect(Vec2 window)
{
    // The smaller ratio fits both sides. A window of 1920 x 1080 gives min(1.2, 0.9) = 0.9, so the
    // stage is 1440 x 1080 at x 240, y 0.
    const float scale = std::min(window.x / OldScreen.Width, window.y / OldScreen.Height);
    const Vec2 size{OldScreen.Width * scale, OldScreen.Height * scale};
    return {(window.x - size.x) / 2, (window.y - size.y) / 2, size.x, size.y};
}

} // namespace Quillmere
