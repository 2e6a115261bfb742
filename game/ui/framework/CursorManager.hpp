#pragma once

#include "engine/base/HoldCount.hpp"
#include "engine/graphics/Texture.hpp"
#include "engine/services/EntryPoints.hpp"
#include "engine/ui/Element.hpp"
#include "game/ui/framework/ICursorManager.hpp"

namespace Quillmere {

class EnhancedArt;
class IPointer;
class IResourceProviderService;
class IWindow;

namespace Ui {
class Panel;
}

/// Where the pointer stands, in pixels of 1600 x 1200. A key can move it, and a mouse at rest doesn't move it back.
class CursorArbiter {
public:
    Vec2 Position() const { return _position; }
    void WarpTo(Vec2 canonical) { _position = canonical; }
    void OnPointerMoved(Vec2 delta, Vec2 canonical)
    {
        if (delta != Vec2())
            _position = canonical;
    }

private:
    Vec2 _position;
};

/// Shows the old game's mouse pointers. The system draws them, so that they follow the mouse without delay. Pointers
/// that show a word are too large for the system: the game draws them itself.
class CursorManager final : public ICursorManager, public ITick {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<IWindow> Window;
        std::shared_ptr<EnhancedArt> Art;
    };
    explicit CursorManager(Needs needs);

    Connection Hide() override { return _hidings.Begin(); }
    Connection Show() override { return _showings.Begin(); }
    void WarpTo(Vec2 canonical) override;
    Vec2 CanonicalPosition() const override { return _arbiter.Position(); }
    bool IsPresent() const override;
    void SelectSet(std::string_view name) override { _set = name; }
    void SetByIndex(int index) override;
    void Set(GameCursor cursor) override;
    void ShowTouchWord(std::string_view set, int index, Vec2 panel) override;
    void HideTouchWord() override;

    void Tick() override;

private:
    struct Shown {
        Sprite picture;
        Vec2 size, hotSpot; // in pixels of 1600 x 1200
        bool isWord = false;
    };

    void GiveToSystem();
    void Place();
    /// The top left corner of the topmost old screen, on the panel.
    Vec2 StageOrigin() const;

    const Needs _needs;
    const Ui::ElementPtr _document;
    const Ui::ElementPtr _picture = std::make_shared<Ui::Element>("software-cursor");
    const Ui::ElementPtr _touchWord = std::make_shared<Ui::Element>("touch-word");
    std::string _set = "POINTER";
    std::optional<Shown> _shown;
    CursorArbiter _arbiter;
    std::tuple<TexturePtr, Rect, Vec2, Vec2, float> _given; // what the system's pointer was last made of
    HoldCount _hidings, _showings;
    bool _showsSystems = true, _isAboveAll = false;
};

} // namespace Quillmere
