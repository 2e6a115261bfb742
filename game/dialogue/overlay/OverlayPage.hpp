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

/// A page of a dialogue on the screen. Removing it also brings back what it has hidden, and the camera's heading.
class OverlayPage {
public:
    OverlayPage(Ui::Panel& panel, float order, const DesignFrame& frame, DialogPage what);
    OverlayPage(const OverlayPage&) = delete;
    ~OverlayPage() { Remove(); }

    bool IsShown() const { return _document->Host() != nullptr; }
    void Remove();
    void RemoveBeneath();
    void TakeClicks() const { _document->SetPicking(Ui::Picking::Position); }
    void LetClicksThrough() const;

    const Ui::ElementPtr& Document() const { return _document; }
    const Ui::ElementPtr& Stage() const { return _stage; }
    Vec2 Size() const { return _size; }

    DialogPage What;
    bool IsDone = false;          // no longer waits for the player
    bool StaysAfterwards = false; // until the next page, or until the dialogue ends
    bool IsRead = false;          // the player has read its text to the end
    LayoutHint Area;
    /// Where the panel grows from: the thing in the world that the page is about, in pixels of 1600 x 1200.
    std::optional<Vec2> Origin;
    /// Whether the mouse button went down on this page. Letting it go then turns the page.
    const std::shared_ptr<bool> IsPressed = std::make_shared<bool>(false);

    std::optional<StageWindow> Whole; // contains the whole page
    std::optional<StageWindow> Front; // contains only the panel and the answers
    Ui::ElementPtr Panel;
    std::shared_ptr<GameTextBlock> Words;
    std::optional<DialogAnswers> Answers;
    bool HidesAll = false;
    std::shared_ptr<HiddenWorld> World;
    Connection CameraTurn;
    std::vector<std::shared_ptr<OverlayPage>> Beneath; // older pages, removed when this one has opened

private:
    Ui::ElementPtr _document, _stage;
    Vec2 _size;
};

} // namespace Quillmere
