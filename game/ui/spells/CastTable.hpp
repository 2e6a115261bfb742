#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/spells/RingView.hpp"
#include "game/ui/spells/SigilView.hpp"
#include "game/ui/spells/SignsView.hpp"
#include "game/ui/spells/SpellChoice.hpp"
#include "game/ui/spells/SpellPageView.hpp"

namespace Quillmere {

class EnhancedCastLayout;
class IMenuSoundService;

/// The part of the casting screen where the player picks a spell by its sign, and then its power on a ring.
class CastTable final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<const CastFiles> Files;
        std::shared_ptr<SpellChoice> Choice;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::function<void()> PlacesChanged;
        std::function<void(CastChoice)> Chosen;
        std::shared_ptr<EnhancedCastLayout> Enhanced; // null in the old look
        std::function<bool()> IsTouch;                // whether the player has no mouse
    };
    CastTable(Needs needs, Ui::Element& stage);

    /// The player can pick signs and powers only while the table is open. It starts closed.
    void SetOpen(bool isOpen);
    void Remove();

    /// Shows the caster's spells. Call it again when the caster has changed.
    void Show();
    Task<> ChangeSchoolAsync(int school);
    /// Lets the player choose another spell instead of a power. False when he can't go back, as in the old look.
    bool TryGoBack();
    /// The signs or powers that the keyboard can reach now.
    std::vector<NavWidget> Stops();

private:
    bool ChoosesPower() const { return _needs.Choice->Spell() >= 0; }
    bool TakesPointer() const { return _isOpen && !_isMoving; }

    void ListenToButtons();
    void Listen();
    void PointAt(std::optional<Vec2> place, bool isFinger = false);
    int PowerPlaceAt(Vec2 place, bool isFinger) const;
    void Tap(Vec2 panel, bool isFinger);
    bool TapsBesidePowers(const Ui::Element* target);
    void Pick(bool isFinger = false);
    int SignAt(std::optional<Vec2> place) const;
    void DropSpell();
    Task<> ChooseSpellAsync(int spell, bool isFinger);
    void ShowSigns();
    void ShowNames();
    void ShowPower();
    void ShowWords(int spell, int power);
    void ShowState();

    const Needs _needs;
    const Ui::ElementPtr _ground;
    const std::shared_ptr<RingView> _ring;
    const std::shared_ptr<SigilView> _sigil;
    SignsView _signs;
    SpellPageView _page;

    bool _isOpen = false;
    std::vector<SpellSymbolNode> _offered, _dull; // dull signs show, but can't be picked
    std::optional<Vec2> _pointer;                 // in pixels of 1600 x 1200
    int _sign = -1;                               // the sign under the pointer, as an index into _offered
    int _positionAt = -1;                         // the ring's position under the pointer
    int _position = -1;                           // the ring's position that looks chosen
    struct Gesture {
        int Sign = -1;
        bool IsOnRing = false;
    } _gesture; // where a press began
    bool _isMoving = false;
    Generation _movements, _fades;
    std::vector<Connection> _buttons;
};

} // namespace Quillmere
