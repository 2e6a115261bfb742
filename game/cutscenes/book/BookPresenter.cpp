#include "game/cutscenes/book/BookPresenter.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/cutscenes/book/PageCurl.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"

namespace Quillmere {

Task<bool> BookPresenter::ReadAsync(std::string file)
{
    _logger.LogInformation("Loading book {FileName}.", file);
    _book = _needs.Resources->Load<const BookResource>(file);
    if (!_book || _book->Pages.empty()) {
        _logger.LogError("Failed to load book {FileName}.", file);
        co_return false;
    }
    for (const Page& page : _book->Pages)
        _text.insert(_text.end(), page.Paragraphs.begin(), page.Paragraphs.end());
    LoadArt();

    const Connection hiddenCursor = _needs.Cursor->Hide();
    const bool isRead = co_await Finally([this] { return LeafAsync(); },
                                         [this]() -> Task<> {
                                             co_await _needs.Curl->HoldAsync();
                                             co_await _needs.Navigator->Close(*_needs.View);
                                         });
    _keys.End();
    _logger.LogInformation(isRead ? "Book {FileName} completed." : "Book {FileName} was skipped.", file);
    co_return isRead;
}

/// Each page has a layer of its own: only who has seen it can have meant to turn it.
void BookPresenter::Listen()
{
    const auto ask = [this](Way way) { return [this, way] { _asked = way; }; };
    _keys = _needs.Layers->Push({.Id = "book",
                                 .OnActivate = ask(Way::Forward),
                                 .OnCancel = ask(Way::Out),
                                 .OnMove =
                                     [this](NavDirection to) {
                                         const bool goesBack = to == NavDirection::Left || to == NavDirection::Previous;
                                         _asked = goesBack ? Way::Backward : Way::Forward;
                                     },
                                 .AnyIntentActivates = true,
                                 .SkipActivates = true,
                                 .CancelSkipsAll = [] { return true; },
                                 .MustBeSeen = true});
}

void BookPresenter::LoadArt()
{
    if (const auto palette = _needs.Resources->Load<const PaletteResource>("BOOK.PAL"))
        _art.Palette = PaletteColors::ToEngineColors(palette->Colors);
    else // without colours the parchment is missing, too, and white letters can be read
        _logger.LogWarning("Failed to load BOOK.PAL, using default palette.");
    for (const Page& page : _book->Pages) {
        for (const BookImage& image : page.Images) {
            const int number = image.ImageNumber;
            if (number >= 0 && !_art.Pictures.contains(number))
                _art.Pictures[number] = _needs.Resources->Load<const Sprite>(fmt::format("BOOK.BMX#{}", number));
        }
    }
}

const Page* BookPresenter::Find(int number) const
{
    const auto page = std::ranges::find(_book->Pages, number, &Page::PageNumber);
    return page == _book->Pages.end() ? nullptr : &*page;
}

bool BookPresenter::HasWordsFrom(BookPlace place) const
{
    const auto hasWords = [](const TextSegment& segment) {
        return segment.Text.find_first_not_of(" \r\n") != std::string::npos;
    };
    return place.Letter > 0 ||
           std::any_of(_text.begin() + place.Paragraph, _text.end(), [&](const Paragraph& paragraph) {
               return std::ranges::any_of(paragraph.TextSegments, hasWords);
           });
}

Task<bool> BookPresenter::LeafAsync()
{
    constexpr int theEnd = -2;
    std::vector<Leaf> before;
    bool turns = false;
    for (Leaf leaf{&_book->Pages.front(), {}}; leaf.Shown;) {
        Listen();
        const BookPlace next = co_await ShowAsync(leaf, std::exchange(turns, false));
        const Page* const following = Find(leaf.Shown->NextPageNumber);
        const bool hasNewPictures = following && following != leaf.Shown && !following->Images.empty() &&
                                    std::ranges::find(before, following, &Leaf::Shown) == before.end();
        const bool isLast = !HasWordsFrom(next) && !hasNewPictures;
        switch (co_await AskAsync(isLast)) {
        case Way::Out:
            co_return false;
        case Way::Backward:
            if (!before.empty()) {
                leaf = before.back();
                before.pop_back();
            }
            break;
        case Way::Forward:
            if (isLast)
                co_return true;
            before.push_back(leaf);
            // What the last page has no room for stands on another one like it.
            leaf = {leaf.Shown->NextPageNumber == theEnd ? leaf.Shown : following, next};
            if (std::ranges::find(before, leaf) != before.end())
                co_return true; // pages without text can lead to each other forever
            turns = true;
        }
    }
    co_return false;
}

Task<BookPlace> BookPresenter::ShowAsync(Leaf leaf, bool turns)
{
    const Page& page = *leaf.Shown;
    _logger.LogInformation("Showing page {PageNumber} (paragraph {Index}/{Total}, line {LineOffset}).", page.PageNumber,
                           leaf.Start.Paragraph, _text.size(), leaf.Start.Letter);
    auto parchment = _needs.Resources->Load<const Sprite>(page.PageNumber % 2 ? "BOOK_ODD.SCX" : "BOOK_EVEN.SCX");
    if (!parchment)
        parchment = _needs.Resources->Load<const Sprite>("BOOK.SCX");
    Forget(_needs.Music->PlayTrackAsync(MusicSelection::ForBookPage(page.PageDisplayNumber)), _logger);

    GameFonts& fonts = *_needs.Fonts;
    const BookLayout text = BookLayout::Of(page, _text, leaf.Start, fonts.BookFont(), fonts.GameFont(),
                                           std::bind_front(&GameFonts::OldWidth, &fonts));
    const auto show = [&] { _needs.View->ShowPage(page, text, _art, parchment); };
    if (turns) {
        co_await _needs.Curl->TurnPageAsync(show, [this] { return _asked.has_value(); });
    } else {
        show();
        if (_needs.Navigator->Current() != _needs.View) {
            co_await _needs.Navigator->Push(_needs.View);
            _closed = _needs.Navigator->WhenOffStackAsync(_needs.View);
            _asked.reset(); // a key that was pressed before the page could be seen
        }
    }
    co_return text.Next;
}

auto BookPresenter::AskAsync(bool isLast) -> Task<Way>
{
    co_await NextUpdate(FrameLoop::Current().Quitting());
    if (isLast) { // who hurries a turn hasn't seen that it is the last one
        constexpr double moment = 0.25;
        co_await Delay(moment, Clock::Frame, FrameLoop::Current().Quitting());
        if (_asked == Way::Forward)
            _asked.reset();
    }
    co_await Until([this] { return _asked || _closed.IsDone(); }, FrameLoop::Current().Quitting());
    co_return std::exchange(_asked, {}).value_or(Way::Out);
}

} // namespace Quillmere
