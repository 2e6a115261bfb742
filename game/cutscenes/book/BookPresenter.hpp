#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class GameFonts;
class ICursorManager;
class IInputLayerStack;
class IMidiPlaybackManager;
class IResourceProviderService;
class ScreenNavigator;
class PageCurl;

/// Lets the player read a book. Each reading needs a new presenter.
class BookPresenter final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<BookView> View;
        std::shared_ptr<PageCurl> Curl;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<ICursorManager> Cursor;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<GameFonts> Fonts;
    };
    explicit BookPresenter(Needs needs) : _needs(std::move(needs)) {}

    /// Returns false when there is no such book, or when the player left it early.
    Task<bool> ReadAsync(std::string file);

private:
    enum class Way { Forward, Backward, Out };
    struct Leaf {
        const Page* Shown; // null when there is no such page
        BookPlace Start;

        bool operator==(const Leaf&) const = default;
    };

    void Listen();
    void LoadArt();
    Task<bool> LeafAsync();
    /// Shows a page, and returns where the text of the next one begins.
    Task<BookPlace> ShowAsync(Leaf leaf, bool turns);
    Task<Way> AskAsync(bool isLast);
    const Page* Find(int number) const;
    bool HasWordsFrom(BookPlace place) const;

    const Needs _needs;
    const Logger _logger = Logger::For<BookPresenter>();
    std::shared_ptr<const BookResource> _book;
    std::vector<Paragraph> _text;
    BookView::Art _art;
    Task<> _closed;
    std::optional<Way> _asked;
    Connection _keys;
};

} // namespace Quillmere
