/*
 * Declares the screen that rolls the credits. PlayAsync is its entry point: it sets the state of
 * the round, which the build and the scroll then read.
 */
#pragma once

#include "game/log/Logger.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class GameFontText;
class GameKeys;
class IBookSpreadBackdrop;
class IInputLayerStack;
class IResourceProviderService;
class ScreenNavigator;

class CreditsView final : public ScreenBase {
public:
    struct Needs {
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IBookSpreadBackdrop> Backdrop;
        std::shared_ptr<GameFontText> Letters;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// `round` says how often the intro has played: in some rounds the credits have more lines. False when the player
    /// ended them early.
    Task<bool> PlayAsync(int round);

protected:
    void BuildWhileHidden() override;

private:
    // A line on the scroller, kept so that its opacity can follow the scroll.
    struct Row {
        Ui::ElementPtr Shown;
        // Counts from the top of the scroller and doesn't change while it moves.
        float Top;
    };

    void LayPage(const Ui::ElementPtr& stage);
    void AddRows(Ui::Element& scroller);
    Ui::ElementPtr RowOf(const CreditLine& line, float top);
    Ui::ElementPtr LabelOf(const std::string& text) const;
    Ui::ElementPtr LeaderOf() const;
    Task<bool> ScrollAsync();
    void FadeRows(float scrolled);
    void Sparkle();

    Needs _needs;
    const Logger _logger = Logger::For<CreditsView>();
    // Set by PlayAsync before the screen is pushed; the build reads it without a check.
    std::shared_ptr<const CreditsData> _credits;
    // Both are set anew at the start of each round.
    bool _isRare = false, _isInterrupted = false;
    Ui::ElementPtr _scroller;
    std::vector<Row> _rows;
    // Names and dots that change color; also contained in the rows.
    std::vector<Ui::ElementPtr> _sparkling;
};

} // namespace Quillmere
