#pragma once

#include "engine/base/HoldCount.hpp"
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

/// Animates the turn from one page to the next. A picture of the old page covers all screens while they change, and is
/// dropped when no other page follows.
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

    /// Turns to the page that `showNext` shows. The animation ends as soon as `isHurried` returns true.
    Task<> TurnPageAsync(std::function<void()> showNext, std::function<bool()> isHurried);

private:
    /// Whether the old page turns to what follows. None while that isn't known yet.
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
    /// Turns the page once `change` is done and the next page is visible. Otherwise drops the picture.
    Task<> LandAsync(long turn, Task<> change, double seconds, std::function<Answer()> answer);
    Task<> LetGoUnlessTakenAsync(long turn);
    Task<> TurnAsync(long turn, std::function<bool()> isHurried = {});
    bool TakeUpHold();

    void Paint(Ui::Painter& painter) const;

    const Needs _needs;
    const Ui::ElementPtr _cover;
    HoldCount _suppressed;

    long _turn = 0;              // number of the latest picture; flows that wait for an older one end
    TexturePtr _shot;            // picture of the whole window with the old page; null when there is none
    OpenBook _from;              // the book in that picture
    float _part = -1;            // how much of the turn is done; below 0 before it begins
    bool _isHeld = false;        // the picture waits for any next page
    bool _isForCutscene = false; // the page turns with the next frame of a cut-scene
    bool _awaitsFadeIn = false;
    Answer _fadeIn;
    long _cutsceneFrames = 0;
};

} // namespace Quillmere
