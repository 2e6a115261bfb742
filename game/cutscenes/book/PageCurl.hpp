#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/cutscenes/book/OpenBook.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

class BookSpreadBackdrop;
class Renderer;

namespace Ui {
class Painter;
class Panel;
} // namespace Ui

/// Takes a picture of a page that goes, keeps it over all screens while they change, and turns it over the spine once
/// another page lies in its place. When none comes, the picture vanishes.
class PageCurl final : public IPageCurl, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<BookSpreadBackdrop> Book;
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<Renderer> Renderer;
    };
    explicit PageCurl(Needs needs);
    ~PageCurl() override;

    Task<bool> TryTurnAsync(ScreenPtr incoming, std::function<Task<>()> change) override;
    Task<bool> HoldAsync() override;
    Connection Suppress() override;
    void TurnOnNextCutsceneFrame() override;
    void CutsceneFrameShown() override;
    bool TakeFadeIn() override;

    /// Turns to what `showNext` draws in the same place. Ends at once when `isHurried` says so.
    Task<> TurnPageAsync(std::function<void()> showNext, std::function<bool()> isHurried);

private:
    /// What becomes of a kept picture: nothing yet, or whether its page turns.
    using Answer = std::optional<bool>;
    enum class Coming { NoPage, Page, Cutscene, Book };
    static Coming Classify(const ScreenPtr& screen);

    Task<bool> CaptureAsync();
    bool IsBlack(const Rect& page) const;
    void LetGo();

    bool Lands(bool alsoOnItself = false) const;
    std::function<Answer()> NextPage() const;
    std::function<Answer()> CutscenePage();
    Task<bool> WaitAsync(long turn, double seconds, std::function<Answer()> answer) const;
    /// Turns once the change is done and the next page lies there. Else the picture goes.
    Task<> LandAsync(long turn, Task<> change, double seconds, std::function<Answer()> answer);
    Task<> LetGoUnlessTakenAsync(long turn);
    Task<> TurnAsync(long turn, std::function<bool()> isHurried = {});
    bool TakeUpHold();

    void Paint(Ui::Painter& painter) const;

    const Needs _needs;
    const Ui::ElementPtr _cover;
    const std::shared_ptr<int> _suppressed = std::make_shared<int>(0);

    long _turn = 0;              // a newer one ends those that still wait
    TexturePtr _shot;            // of the whole window. Null: nothing is kept
    OpenBook _from;              // the page on it
    float _part = -1;            // of the way; below 0 it doesn't turn yet
    bool _isHeld = false;        // for whichever change comes
    bool _isForCutscene = false; // it turns with the next frame of one
    bool _awaitsFadeIn = false;
    Answer _fadeIn;
    long _cutsceneFrames = 0;
};

} // namespace Quillmere
