/*
 * Adds a button that announces a new version and calls the given download function when clicked.
 * Add builds the button and its sparkles, then starts a timer on the button that redraws them
 * about 30 times a second. Glow and Flash work out each look from the seconds since the start, and
 * the timer's closure keeps the sparkles' state between calls.
 */
#include "game/ui/menus/UpdateNoticeView.hpp"

#include "engine/base/Random.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

namespace {

struct Sparkle {
    Ui::ElementPtr Element;
    double Phase;
    double Last = 0; // the share of the cycle that had passed at the last call
};

void Place(Ui::Element& sparkle)
{
    const auto between = [](double from, double to) {
        return Ui::Percent(static_cast<float>(from + EngineRandom().NextReal() * (to - from)));
    };
    sparkle.Style().Left(between(8, 92));
    sparkle.Style().Top(between(10, 80));
}

Rgba Blend(const Rgba& a, const Rgba& b, float share)
{
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

void Glow(Ui::Element& notice, double time)
{
    // Swings between 0 and 1 in about 5.2 seconds (2π / 1.2), so the shadow's blur goes from 4 to
    // 10.
    const auto light = static_cast<float>(0.5 * std::sin(1.2 * time) + 0.5);
    notice.Style()
        .Color(Blend({0.82f, 0.9f, 1, 1}, {0.94f, 0.97f, 1, 1}, light))
        .TextShadow(Ui::TextShadow{{}, 4 + 6 * light, {0.6f, 0.85f, 1, 0.35f + 0.25f * light}});
}

/// Lets the sparkle flash once in three seconds, each time on another spot.
void Flash(Sparkle& sparkle, double time)
{
    constexpr double cycle = 3, share = 0.2;
    double whole = 0;
    const double now = std::modf(time / cycle + sparkle.Phase, &whole);
    // A smaller share than last time means that a new cycle has begun. The sparkle was invisible
    // since a fifth of the old one, so its jump isn't seen.
    if (now < std::exchange(sparkle.Last, now))
        Place(*sparkle.Element);
    // The flash fills the first 0.6 of the 3 seconds and peaks at 0.8 halfway, when `now` is 0.1.
    const auto level = static_cast<float>(now < share ? 0.8 * std::sin(std::numbers::pi * now / share) : 0);
    sparkle.Element->Style().Opacity(level).Scale(Vec2{level, level});
}

} // namespace

void UpdateNoticeView::Add(const Ui::ElementPtr& documentRoot, EnhancedArt& art, const Notice& notice)
{
    constexpr std::string_view name = "update-notice";
    constexpr int sparkles = 3;
    // A second call changes nothing, even with another version.
    if (documentRoot->Find(name))
        return;
    const auto button = std::make_shared<Ui::Button>(std::string(name));
    button->SetClass(name);
    button->SetText(UiTemplates::Format(UiTemplates::UpdateAvailable, {{"version", notice.Version}}));
    button->OnClick([download = notice.Download](Ui::Click&) { download(); });
    const Rect& under = notice.Button;
    // Three times as wide and centred: a button at x 100 with width 50 gets a notice from 50 to
    // 200. At height 20, a gap of 8 stays between them.
    PlaceAt(*button, {under.x - under.width, under.y - 1.4f * under.height, 3 * under.width, under.height});

    std::vector<Sparkle> all;
    for (int i = 0; i < sparkles; i++) {
        const Ui::ElementPtr sparkle = Ui::Box("update-notice__sparkle");
        sparkle->Style().BackgroundImage(art.Find("sparkle")).Opacity(0);
        Place(*sparkle);
        button->Add(sparkle);
        // Phases of 0, 1/3 and 2/3 make the sparkles flash one second apart.
        all.push_back({sparkle, static_cast<double>(i) / sparkles});
    }
    const auto now = [] { return FrameLoop::Current().Now().realSeconds; };
    // `self` is a plain pointer, since a shared one would let the button own itself through its
    // own timer. The lambda is mutable because Flash updates Last in its copy of `all`.
    const auto animate = [self = button.get(), all, now, start = now()]() mutable {
        const double time = now() - start;
        Glow(*self, time);
        for (Sparkle& sparkle : all)
            Flash(sparkle, time);
    };
    button->Every(std::chrono::milliseconds(33), animate);
    CanonicalStage::GetOrCreate(documentRoot)->Add(button);
}

} // namespace Quillmere
