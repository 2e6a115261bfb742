#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/spells/RingView.hpp"
#include "game/ui/spells/SigilView.hpp"
#include "game/ui/spells/SignsView.hpp"
#include "game/ui/spells/SpellChoice.hpp"
#include "game/ui/spells/SpellPageView.hpp"

namespace Quillmere {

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
    };
    CastTable(Needs needs, Ui::Element& stage);

    /// At first nothing can be picked.
    void SetOpen(bool isOpen);
    /// Whatever still moves stops.
    void Remove();

    /// For another caster, too.
    void Show();
    Task<> ChangeSchoolAsync(int school);
    /// For keys: what can be picked now.
    std::vector<NavWidget> Places();

private:
    bool ChoosesPower() const { return _needs.Choice->Spell() >= 0; }
    bool TakesPointer() const { return _isOpen && !_isMoving; }

    void Listen();
    void PointAt(std::optional<Vec2> place, bool isFinger = false);
    int PowerPlaceAt(Vec2 place, bool isFinger) const;
    void Pick();
    Task<> ChooseSpellAsync(int spell);
    void ShowSigns();
    void ShowNames();
    void ShowPower();
    void ShowWords(int spell, int power);

    const Needs _needs;
    const Ui::ElementPtr _ground;
    const std::shared_ptr<RingView> _ring;
    const std::shared_ptr<SigilView> _sigil;
    SignsView _signs;
    SpellPageView _page;

    bool _isOpen = false;
    std::vector<SpellSymbolNode> _offered;
    std::optional<Vec2> _pointer; // canonical
    int _sign = -1;               // that is pointed at, among those on offer
    int _position = -1;           // the same on the ring
    bool _isMoving = false;       // the school changes, or the ring fills
    Generation _movements, _fades;
};

} // namespace Quillmere
