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

/// The table on which spells are chosen: the ring with its signs and its figure, the page beside it, and the pointer
/// over them. First one picks a sign, then a place of the ring.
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
        std::shared_ptr<EnhancedCastLayout> Enhanced; // null for the old look
        std::function<bool()> IsTouch;                // nobody has a mouse
    };
    CastTable(Needs needs, Ui::Element& stage);

    /// At first nothing can be picked.
    void SetOpen(bool isOpen);
    /// Whatever still moves stops.
    void Remove();

    /// For another caster, too.
    void Show();
    Task<> ChangeSchoolAsync(int school);
    /// In the enhanced look one may think better of a spell: then any can be picked again. False while a power is
    /// chosen all the same.
    bool TryGoBack();
    /// For keys: what can be picked now.
    std::vector<NavWidget> Stops();

private:
    bool ChoosesPower() const { return _needs.Choice->Spell() >= 0; }
    bool TakesPointer() const { return _isOpen && !_isMoving; }

    void ListenToTablets();
    void Listen();
    void PointAt(std::optional<Vec2> place, bool isFinger = false);
    int PowerPlaceAt(Vec2 place, bool isFinger) const;
    /// At a place of the panel.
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
    std::vector<SpellSymbolNode> _offered, _dull; // these are only seen
    std::optional<Vec2> _pointer;                 // canonical
    int _sign = -1;                               // that is pointed at, among those on offer
    int _position = -1;   // the same on the ring; in the enhanced look it stays when the pointer leaves
    int _positionAt = -1; // under the pointer
    struct Gesture {
        int Sign = -1;
        bool IsOnRing = false;
    } _gesture;             // where the press of the enhanced look began
    bool _isMoving = false; // the school changes, or the ring fills
    Generation _movements, _fades;
    std::vector<Connection> _tablets;
};

} // namespace Quillmere
