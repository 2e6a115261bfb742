#pragma once

#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/overlay/OverlayPage.hpp"

namespace Quillmere {

class DialogPanelBuilder;
class GameFonts;
class GameSession;
class IBookSpreadBackdrop;
class IResourceProviderService;
class IWorldRuntime;
class WorldViewport;

/// Builds the pages of dialogues: backdrop, speaker, text and answers.
class PageBuilder {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<DialogPanelBuilder> Panels;
        std::shared_ptr<DialogResourceLoader> Resources;
        std::shared_ptr<IResourceProviderService> Pictures;
        std::shared_ptr<IBookSpreadBackdrop> Book;
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldViewport> Viewport;
        std::function<IWorldRuntime*()> World; // returns null while no world is running
        DialogAnswers::Needs Answers;
        float Order = 10.5; // above all screens
    };
    using PagePtr = std::shared_ptr<OverlayPage>;

    explicit PageBuilder(Needs needs) : _needs(std::move(needs)) {}

    PagePtr Build(DialogPage what);
    Ui::ElementPtr BuildBox(const DialogEntry& entry, Ui::Element& host);
    std::vector<Rgba> LoadPens();

    // Both are undone when the page is removed.
    void HideWorld(OverlayPage& page);
    void TurnCamera(OverlayPage& page);
    bool IsWorldHidden() const { return !_world.expired(); }

    std::vector<Rgba> Pens;     // empty for the default colours
    std::optional<Vec2> Anchor; // the middle of the next page if it has no speaker, in pixels of 1600 x 1200
    std::function<std::optional<SlotPicture>()> SceneBackdrop;

private:
    struct Look;

    Look LookOf(const DialogEntry& entry);
    bool HasView() const;
    bool IsViewFramed() const;
    void AddBackdrop(OverlayPage& page, const Sprite& parchment, const Look& look);
    void AddFace(OverlayPage& page);
    void AddPanel(OverlayPage& page, const Look& look);
    void AddName(OverlayPage& page, const Look& look);

    Needs _needs;
    std::weak_ptr<HiddenWorld> _world;
    Logger _logger = Logger::For<PageBuilder>();
};

} // namespace Quillmere
