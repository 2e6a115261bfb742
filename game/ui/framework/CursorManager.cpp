/*
 * Keeps one current pointer picture and decides who draws it: the system gets a scaled copy, while
 * a word, or a pointer that stands apart from the system's, is drawn by an element on the panel.
 * SetByIndex fills _shown. Tick feeds the pointer's place to the arbiter, then GiveToSystem and
 * Place bring the window and the element up to date. The arbiter's position counts from the corner
 * of the topmost visible stage, so StageOrigin converts between it and the panel.
 */
#include "game/ui/framework/CursorManager.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/PixelsOf.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/CursorSet.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

constexpr float AboveScreens = 1000, AboveAll = std::numeric_limits<float>::infinity();

CursorManager::CursorManager(Needs needs)
    : _needs(std::move(needs)), _document(_needs.Panel->Open("cursor", AboveScreens))
{
    _document->Add(_picture);
    _document->Add(_touchWord);
    // Without Ignore, these elements could take the clicks meant for what lies under them.
    for (const Ui::ElementPtr& element : {_picture, _touchWord}) {
        element->SetPicking(Ui::Picking::Ignore);
        element->Style().Position(Ui::Position::Absolute).Display(Ui::Display::None);
    }
}

// ---- Pictures

void CursorManager::SetByIndex(int index)
{
    constexpr int lastOfPointers = 3, alsoAPointer = 19;
    index = std::max(index, 0);
    const auto sprite = _needs.Resources->Load<const Sprite>(fmt::format("{}.BMX#{}", _set, index));
    if (!sprite)
        return;
    const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
    // The sword takes the size of the old sprite, measured above, so its hot spot stays where it
    // was.
    const TexturePtr sword = index == 0 && GameOptions::Enhanced() ? _needs.Art->Find("sword-cursor") : nullptr;
    // In POINTERG, 0 to 3 and 19 are pointers, while 4 to 18 and 20 onwards are words. A hot spot
    // in the middle of a 40 x 30 picture is (20, 15).
    _shown = {.picture = sword ? Sprite{.texture = sword} : *sprite,
              .size = size,
              .hotSpot = CursorImage::PointsWithItsCorner(index) ? Vec2() : size * 0.5f,
              .isWord = _set == "POINTERG" && index > lastOfPointers && index != alsoAPointer};
    _picture->Style()
        .Width(Ui::Px(size.x))
        .Height(Ui::Px(size.y))
        .BackgroundImage(Ui::Picture(_shown->picture))
        .BackgroundSize(Ui::Px(size.x), Ui::Px(size.y));
    Place();
}

void CursorManager::Set(GameCursor cursor)
{
    constexpr int wait = 2, examine = 3;
    // Must come first, because SetByIndex builds the picture's name from _set.
    SelectSet(cursor == GameCursor::Arrow ? "POINTER" : "POINTERG");
    SetByIndex(cursor == GameCursor::Wait ? wait : cursor == GameCursor::Examine ? examine : 0);
}

void CursorManager::GiveToSystem()
{
    const float scale = _needs.Panel->PixelsPerUnit();
    if (!_shown || _shown->isWord)
        return;
    // The scale is part of the comparison, so a change of scale makes a new picture, while an
    // unchanged pointer skips the reading and scaling of pixels.
    const std::tuple wanted(_shown->picture.texture, _shown->picture.part, _shown->size, _shown->hotSpot, scale);
    if (std::exchange(_given, wanted) == wanted)
        return;
    const int width = std::max(1, RoundEven<int>(scale * _shown->size.x));
    const int height = std::max(1, RoundEven<int>(scale * _shown->size.y));
    _needs.Window->SetCursor(Scaled(PixelsOf(_shown->picture), width, height), _shown->hotSpot * scale);
}

// ---- Places

Vec2 CursorManager::StageOrigin() const
{
    const auto documents = _needs.Panel->Root().Children();
    // Goes from the last document to the first. Testing before the decrement keeps the unsigned
    // index from wrapping, also for an empty list.
    for (std::size_t i = documents.size(); i-- > 0;) {
        const Ui::ElementPtr stage = CanonicalStage::Find(documents[i]);
        const bool hasPlace = stage && stage->Layout().box.width > 0; // not if the click of this frame has opened it
        if (hasPlace && stage->Resolved().display != Ui::Display::None)
            return {stage->Bound().x, stage->Bound().y};
    }
    return {};
}

void CursorManager::WarpTo(Vec2 canonical)
{
    _arbiter.WarpTo(canonical);
    _needs.Pointer->WarpOsPointer(_needs.Panel->ToScreen(canonical + StageOrigin()));
}

bool CursorManager::IsPresent() const
{
    return _needs.Pointer->Now().IsPresent;
}

void CursorManager::Tick()
{
    const PointerState pointer = _needs.Pointer->Now();
    const Vec2 place = _needs.Panel->FromScreen(pointer.ScreenPosition) - StageOrigin();
    _arbiter.OnPointerMoved(pointer.Delta, place);
    if (pointer.Clicked) // a finger taps without having moved there
        _arbiter.WarpTo(place);
    GiveToSystem();
    Place();
}

void CursorManager::Place()
{
    const PointerState pointer = _needs.Pointer->Now();
    // One Show outweighs any number of Hides, but neither brings up a pointer that isn't present.
    const bool isSeen = (_hidings == 0 || _showings > 0) && pointer.IsPresent;
    const bool isOurs = _shown && (_shown->isWord || pointer.IsElsewhere);
    if (const bool isSystems = isSeen && !isOurs; isSystems != std::exchange(_showsSystems, isSystems))
        _needs.Window->ShowCursor(isSystems);
    if (const bool isShown = _showings > 0; isShown != std::exchange(_isAboveAll, isShown))
        _needs.Panel->SetOrder(_document, isShown ? AboveAll : AboveScreens);
    _picture->Style().Display(isSeen && isOurs ? Ui::Display::Flex : Ui::Display::None);
    if (isSeen && isOurs) { // moving it draws the whole screen anew, even while it is hidden
        // Position (800, 600) on a stage at (100, 0) with hot spot (16, 16) puts the corner at
        // (884, 584).
        const Vec2 corner = _arbiter.Position() + StageOrigin() - _shown->hotSpot;
        _picture->Style().Left(Ui::Px(corner.x)).Top(Ui::Px(corner.y));
    }
}

// ---- Words for fingers

void CursorManager::ShowTouchWord(std::string_view set, int index, Vec2 panel)
{
    constexpr float clearance = 160, frame = 14;
    const auto sprite = _needs.Resources->Load<const Sprite>(fmt::format("{}.BMX#{}", set, index));
    if (!sprite)
        return;
    const Vec2 word = SpriteDisplay::DisplaySize(*sprite), plate = word + Vec2{2 * frame, 2 * frame};
    const Rect all = _document->Bound();
    // A word 40 high has a plate of 68. For a finger at 300 the plate starts at 72. At 200 it
    // would start at -28, so it goes below, to 360 or as far as the panel's height allows.
    const float above = panel.y - clearance - plate.y;
    // The inner max keeps the upper bound from falling below 0 when the plate is wider than the
    // panel: std::clamp needs its bounds in order.
    const Vec2 corner{std::clamp(panel.x - plate.x / 2, 0.0f, std::max(0.0f, all.width - plate.x)),
                      above >= 0 ? above : std::min(panel.y + clearance, std::max(0.0f, all.height - plate.y))};
    const auto ink = Ui::Inert("touch-word-ink");
    ink->Style().Width(Ui::Px(word.x)).Height(Ui::Px(word.y));
    SpriteBackground::SetNativeSizeTopLeft(*ink, *sprite);
    _touchWord->Clear();
    _touchWord->Add(ink);
    _touchWord->SetClass("touch-word");
    _touchWord->Style().Left(Ui::Px(corner.x)).Top(Ui::Px(corner.y)).Display(Ui::Display::Flex);
}

void CursorManager::HideTouchWord()
{
    _touchWord->Style().Display(Ui::Display::None);
}

} // namespace Quillmere
