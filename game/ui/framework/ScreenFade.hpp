#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/Generation.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/ui/Element.hpp"
#include "game/ui/framework/IScreenFade.hpp"

#include <array>

namespace Quillmere {

class Renderer;

/// Fades with a black cover over the whole window, above everything. Clicks pass through it.
class ScreenFade final : public IScreenFade, public OwnsFlows {
public:
    static constexpr float OverlaySortingOrder = 10000;
    static constexpr double StripeWipeSeconds = 0.16065574;

    ScreenFade(std::shared_ptr<Ui::Panel> panel, std::shared_ptr<Renderer> renderer);

    Task<DarknessPtr> FadeOutAsync(Seconds seconds = {}, Seconds secondsToLift = {}) override;
    Task<> CutAsync(Change change) override;
    Task<> StripeWipeAsync(Change change, std::function<Rect()> area, Seconds seconds = {}) override;
    bool Hides() const override { return _opacity >= 1 || _hasStill; }
    void Uncover() override;

    /// The two parts of the previous picture that a wipe still shows, left and right. `t` goes from 0 to 1.
    static std::array<Rect, 2> StripeWipePieces(const Rect& rect, float t);

private:
    class Dark;

    Task<> FadeAsync(float to, Seconds seconds, Turn turn);
    Task<> StepAsync(float from, float to, Turn turn);
    Task<> GlideAsync(float from, float to, float seconds, Turn turn);
    Task<> OpenAsync(TexturePtr still, Rect area, double seconds);
    void SetOpacity(float opacity);
    void Show(float opacity, const Turn& turn);
    void ShowStill(const TexturePtr& still);
    void TakeStillDown();

    const std::shared_ptr<Ui::Panel> _panel;
    const std::shared_ptr<Renderer> _renderer;
    const Ui::ElementPtr _cover = std::make_shared<Ui::Element>("screen-fade");
    float _opacity = 0;
    bool _hasStill = false; // an old picture covers the whole window
    Generation _darknesses;
};

} // namespace Quillmere
