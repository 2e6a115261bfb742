#pragma once

#include "game/dialogue/overlay/PageBuilder.hpp"

namespace Quillmere {

class GameKeys;
class IPreferencesService;

/// Shows the pages of dialogues above all screens. A new page replaces those that the player has read.
class DialogOverlay final : public IDialogPages, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<InputLayerStack> Keys;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<GameKeys> Input;
    };
    DialogOverlay(std::shared_ptr<PageBuilder> builder, Needs needs)
        : _builder(std::move(builder)), _needs(std::move(needs))
    {
    }

    Task<int> ShowEntryCore(DialogPage page, CancelToken token) override;
    Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) override;
    Task<> PutAwayLastPageAsync(CancelToken token) override;

    void ClearDialog() override;
    bool ShowsPage() const override;
    bool PageOverTheWorld() const override { return _builder->IsWorldHidden(); }
    void LetClicksThroughPanel() override;
    Task<bool> ReadOnAsync(CancelToken token) override;
    void SetWorldAnchor(std::optional<Vec2> place) override { _builder->Anchor = place; }
    void SetActivePalette(std::vector<Rgba> pens) override { _builder->Pens = std::move(pens); }
    std::vector<Rgba> ResolvePalette() override { return _builder->LoadPens(); }
    Ui::ElementPtr BuildStyledBox(DialogEntryPtr entry, Ui::ElementPtr host) override
    {
        return _builder->BuildBox(*entry, *host);
    }
    void SetSceneSpeakerBackdrop(std::function<std::optional<SlotPicture>()> backdrop) override
    {
        _builder->SceneBackdrop = std::move(backdrop);
    }

private:
    using PagePtr = PageBuilder::PagePtr;
    using WaitForPlayer = Task<int> (DialogOverlay::*)(PagePtr page, CancelToken token);

    /// Shows a page until `wait` has ended. When `wait` is null, the page stays on the screen.
    Task<int> ShowAsync(DialogPage what, WaitForPlayer wait, CancelToken token);
    PagePtr PutUp(DialogPage what);
    Task<> OpenAsync(PagePtr page, CancelToken token);

    Task<> BeOnTopAsync(PagePtr page, CancelToken token) const;
    Task<int> AnswerAsync(PagePtr page, CancelToken token);
    Task<int> ReadAsync(PagePtr page, CancelToken token);
    Task<int> AcceptAsync(PagePtr page, CancelToken token);
    Task<> TurnAsync(PagePtr page, std::string layerId, std::optional<double> seconds, CancelToken token);
    std::optional<double> DeadlineOf(const OverlayPage& page) const;

    const std::shared_ptr<PageBuilder> _builder;
    const Needs _needs;
    std::vector<PagePtr> _pages; // the newest one last
    double _turnedFrom = 0;      // when the page that the player turned last had come, in seconds
    Logger _logger = Logger::For<DialogOverlay>();
};

} // namespace Quillmere
