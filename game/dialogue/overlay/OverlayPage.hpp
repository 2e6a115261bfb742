#pragma once

#include "engine/base/Signal.hpp"
#include "game/dialogue/overlay/DialogAnswers.hpp"
#include "game/dialogue/overlay/StageWindow.hpp"
#include "game/records/DesignFrame.hpp"
#include "game/records/LayoutHint.hpp"

namespace Quillmere {

class GameTextBlock;
class HiddenWorld;
namespace Ui {
class Panel;
}

/// A page of a dialogue on the screen. With it goes all that it has put up or changed, and nothing of another page.
class OverlayPage {
public:
    static constexpr float Order = 10.5; // above all screens

    OverlayPage(Ui::Panel& panel, const DesignFrame& frame, DialogPage what);
    OverlayPage(const OverlayPage&) = delete;
    ~OverlayPage() { Remove(); }

    bool IsShown() const { return _document->Host() != nullptr; }
    void Remove();
    void RemoveBeneath();
    /// Keeps clicks from what lies beneath the page.
    void TakeClicks() const { _document->SetPicking(Ui::Picking::Position); }
    void LetClicksThrough() const;

    const Ui::ElementPtr& Document() const { return _document; }
    const Ui::ElementPtr& Stage() const { return _stage; }
    Vec2 Size() const { return _size; }

    DialogPage What;
    bool IsDone = false; // only stays drawn
    bool IsLeft = false; // stays drawn until the talk goes on or ends
    bool IsRead = false; // the player has turned its last page
    LayoutHint Area;
    std::optional<Vec2> Origin; // the thing in the world that the page is about
    /// Whether a press has begun on the page. Its end turns the page.
    const std::shared_ptr<bool> IsPressed = std::make_shared<bool>(false);

    std::optional<StageWindow> Whole; // all of the page lies in it
    std::optional<StageWindow> Front; // the panel's
    Ui::ElementPtr Panel;
    std::shared_ptr<GameTextBlock> Words;
    std::optional<DialogAnswers> Answers;
    bool HidesAll = false; // nothing beneath the page is to be seen
    std::shared_ptr<HiddenWorld> World;
    Connection CameraTurn;
    std::vector<std::shared_ptr<OverlayPage>> Beneath; // pages that stay until this one is open

private:
    Ui::ElementPtr _document, _stage;
    Vec2 _size;
};

} // namespace Quillmere
