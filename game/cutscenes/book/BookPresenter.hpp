#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class GameFonts;
class ICursorManager;
class IInputLayerStack;
class IMidiPlaybackManager;
class IResourceCache;
class ScreenNavigator;
class PageCurl;

/// One reading of a chapter's book, from its first page to wherever the player leaves it.
class BookPresenter final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<BookView> View;
        std::shared_ptr<PageCurl> Curl;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;
        std::shared_ptr<IResourceCache> Resources;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<GameFonts> Fonts;
    };
    explicit BookPresenter(Needs needs) : _needs(std::move(needs)) {}

    /// False when there is no such book, or when it was left early.
    Task<bool> ReadAsync(std::string file);

private:
    enum class Way { Forward, Backward, Out };
    struct Leaf {
        const Page* Shown; // null: there is no such page
        BookPlace Start;   // of its text

        bool operator==(const Leaf&) const = default;
    };

    Task<> LoadArtAsync();
    Task<bool> LeafAsync();
    /// Shows a page, and tells where the next one goes on.
    Task<BookPlace> ShowAsync(Leaf leaf, bool turns);
    Task<Way> AskAsync();
    const Page* Find(int number) const;

    const Needs _needs;
    const Logger _logger = Logger::For<BookPresenter>();
    std::shared_ptr<const BookResource> _book;
    std::vector<Paragraph> _text; // of all pages
    BookView::Art _art;
    Task<> _closed; // ends when the book has left the stack of screens
    std::optional<Way> _asked;
};

} // namespace Quillmere
