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

/// Turns a page when another one takes its place. A picture of the old page covers all screens while they change, and
/// vanishes when no other page comes.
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

    /// Turns to the page that `showNext` puts in the same place. Ends at once when `isHurried` says so.
    Task<> TurnPageAsync(std::function<void()> showNext, std::function<bool()> isHurried);

private:
    /// Whether the page of a kept picture turns. None: that isn't known yet.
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
    /// Turns the page once the change is done and the next page lies there. Else lets the picture go.
    Task<> LandAsync(long turn, Task<> change, double seconds, std::function<Answer()> answer);
    Task<> LetGoUnlessTakenAsync(long turn);
    Task<> TurnAsync(long turn, std::function<bool()> isHurried = {});
    bool TakeUpHold();

    void Paint(Ui::Painter& painter) const;

    const Needs _needs;
    const Ui::ElementPtr _cover;
    HoldCount _suppressed;

    long _turn = 0;              // counts the pictures; flows that wait for an older one end
    TexturePtr _shot;            // of the whole window. Null: nothing is kept
    OpenBook _from;              // the page on it
    float _part = -1;            // of the turn; below 0 before it begins
    bool _isHeld = false;        // for the next change, whatever it is
    bool _isForCutscene = false; // the page turns with the next frame of a cut-scene
    bool _awaitsFadeIn = false;
    Answer _fadeIn;
    long _cutsceneFrames = 0;
};

} // namespace Quillmere
