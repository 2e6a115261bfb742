#pragma once

#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/overlay/OverlayPage.hpp"

namespace Quillmere {

class DialogPanelBuilder;
class GameFonts;
class GameSession;
class IBookSpreadBackdrop;
class IResourceCache;
class IWorldRuntime;
class WorldViewport;

/// Puts a dialogue's pages up: what lies behind the words, who speaks, the words themselves and the answers.
class PageBuilder final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<DialogPanelBuilder> Panels;
        std::shared_ptr<DialogResourceLoader> Resources;
        std::shared_ptr<IResourceCache> Pictures;
        std::shared_ptr<IBookSpreadBackdrop> Book;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldViewport> Viewport;
        std::function<IWorldRuntime*()> World; // null: there is none
        DialogAnswers::Needs Answers;
    };
    using PagePtr = std::shared_ptr<OverlayPage>;

    explicit PageBuilder(Needs needs) : _needs(std::move(needs)) {}

    Task<PagePtr> BuildAsync(DialogPage what);
    /// Frame and stripes in an entry's style.
    Task<Ui::ElementPtr> BuildBoxAsync(DialogEntryPtr entry, Ui::ElementPtr host);
    Task<std::vector<Rgba>> PensAsync();

    // Until the page goes
    void HideWorld(OverlayPage& page);
    void TurnCamera(OverlayPage& page);
    bool IsWorldHidden() const { return !_world.expired(); }

    std::vector<Rgba> Pens;     // empty: the usual ones
    std::optional<Vec2> Anchor; // of the next page
    std::function<std::optional<SlotPicture>()> SceneBackdrop;

private:
    struct Look;

    Task<Look> LookOf(DialogEntryPtr entry);
    void AddBackdrop(OverlayPage& page, const Sprite& parchment, const Look& look);
    void AddFace(OverlayPage& page);
    void AddPanel(OverlayPage& page, const Look& look);
    void AddName(OverlayPage& page, const Look& look);

    Needs _needs;
    std::weak_ptr<HiddenWorld> _world;
    Logger _logger = Logger::For<PageBuilder>();
};

} // namespace Quillmere
