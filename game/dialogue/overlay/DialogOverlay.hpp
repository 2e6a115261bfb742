#pragma once

#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/IDialogPages.hpp"
#include "game/dialogue/overlay/DialogAnswers.hpp"

namespace Quillmere {

class DialogPanelBuilder;
class GameFonts;
class GameSession;
class HiddenWorld;
class IBookSpreadBackdrop;
class IPreferencesService;
class IResourceCache;
class IWorldRuntime;
class IWorldViewport;
class OverlayPage;

/// Shows dialogues as the old game does: pages over the world and over every screen. A new page takes the place of
/// those that are done, and lies above one that somebody still has to read.
class DialogOverlay final : public IDialogPages, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<DialogPanelBuilder> Panels;
        std::shared_ptr<DialogResourceLoader> Resources;
        std::shared_ptr<IResourceCache> Pictures;
        std::shared_ptr<IBookSpreadBackdrop> Book;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IWorldViewport> Viewport;
        std::function<IWorldRuntime*()> World; // null: there is none
        DialogAnswers::Needs Answers;
    };
    explicit DialogOverlay(Needs needs) : _needs(std::move(needs)) {}

    Task<int> ShowEntryCore(DialogPage page, CancelToken token) override;
    Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) override;

    void ClearDialog() override;
    bool ShowsPage() const override;
    bool PageOverTheWorld() const override { return !_world.expired(); }
    void LetClicksThroughPanel() override;
    void SetWorldAnchor(std::optional<Vec2> canonical) override { _anchor = canonical; }
    void SetActivePalette(std::vector<Rgba> pens) override { _pens = std::move(pens); }
    Task<std::vector<Rgba>> ResolvePaletteAsync() override;
    Task<Ui::ElementPtr> BuildStyledBoxAsync(DialogEntryPtr entry, Ui::ElementPtr host) override;
    void SetSceneSpeakerBackdrop(std::function<std::optional<SlotPicture>()> backdrop) override
    {
        _sceneBackdrop = std::move(backdrop);
    }

private:
    struct Look;
    struct Shown;
    using ShownPtr = std::shared_ptr<Shown>;
    using WaitForPlayer = Task<int> (DialogOverlay::*)(ShownPtr shown, CancelToken token);

    /// Without a wait the page stays as soon as it is open.
    Task<int> ShowAsync(DialogPage page, WaitForPlayer wait, CancelToken token);
    Task<Look> LookOf(DialogEntryPtr entry);
    Task<ShownPtr> PutUpAsync(DialogPage what);
    void HideWorld(OverlayPage& page);
    void AddBackdrop(OverlayPage& page, const DialogEntry& entry, const Sprite& parchment, const Look& look);
    void TurnCamera(OverlayPage& page, const DialogPage& what);
    void AddFace(OverlayPage& page, const DialogPage& what);
    static void AddVines(OverlayPage& page, const Sprite& vine);
    void AddPanel(Shown& shown, const Look& look);
    Task<> OpenAsync(ShownPtr shown, bool isWaitedFor, CancelToken token);

    Task<int> AnswerAsync(ShownPtr shown, CancelToken token);
    Task<int> ReadAsync(ShownPtr shown, CancelToken token);
    Task<int> AcceptAsync(ShownPtr shown, CancelToken token);
    /// Until somebody turns the page, or it turns by itself.
    Task<> TurnAsync(ShownPtr shown, std::string layerId, std::optional<double> seconds, CancelToken token);
    std::optional<double> DeadlineOf(const Shown& shown, bool isLastPage, bool isPaged) const;

    Needs _needs;
    std::vector<ShownPtr> _pages; // the latest one last
    std::weak_ptr<HiddenWorld> _world;
    std::vector<Rgba> _pens; // empty: the usual ones
    std::optional<Vec2> _anchor;
    std::function<std::optional<SlotPicture>()> _sceneBackdrop;
    Logger _logger = Logger::For<DialogOverlay>();
};

} // namespace Quillmere
