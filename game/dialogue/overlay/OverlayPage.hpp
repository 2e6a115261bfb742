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

/// A page of a dialogue on the screen, with all that it puts up or changes. It takes that away again, and nothing that
/// belongs to another page.
class OverlayPage {
public:
    static constexpr float Order = 10.5; // above all screens

    OverlayPage(Ui::Panel& panel, const DesignFrame& frame, DialogPage what);
    OverlayPage(const OverlayPage&) = delete;
    ~OverlayPage() { Remove(); }

    bool IsShown() const { return _document->Host() != nullptr; }
    void Remove();
    void RemoveBeneath();
    /// Nothing beneath the page is clicked.
    void TakeClicks() const { _document->SetPicking(Ui::Picking::Position); }
    /// It stays drawn, and all clicks go through it.
    void LetClicksThrough() const;

    const Ui::ElementPtr& Document() const { return _document; }
    const Ui::ElementPtr& Stage() const { return _stage; }
    Vec2 Size() const { return _size; }

    DialogPage What;
    bool IsDone = false; // it only stays drawn
    bool IsLeft = false; // until the talk goes on or ends
    bool IsRead = false; // somebody has turned its last page
    LayoutHint Area;
    std::optional<Vec2> Origin; // what it is about in the world
    /// Whether a press has begun on it, whose end turns it.
    const std::shared_ptr<bool> IsPressed = std::make_shared<bool>(false);

    std::optional<StageWindow> Whole; // all of the page lies in it, and can open with it
    std::optional<StageWindow> Front; // the panel's
    Ui::ElementPtr Panel;
    std::shared_ptr<GameTextBlock> Words;
    std::optional<DialogAnswers> Answers;
    bool HidesAll = false; // nothing beneath it is to be seen
    std::shared_ptr<HiddenWorld> World;
    Connection CameraTurn;
    std::vector<std::shared_ptr<OverlayPage>> Beneath; // pages that stay until this one is open

private:
    Ui::ElementPtr _document, _stage;
    Vec2 _size;
};

} // namespace Quillmere
