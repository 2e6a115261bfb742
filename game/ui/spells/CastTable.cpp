/*
 * Turns pointer, finger and key input into a spell and then a power. SpellChoice holds the stage:
 * without a spell the signs can be picked, with one the ring can. PointAt works out what lies
 * under the pointer and shows it, and Tap and Pick turn that into a choice; keys take the same
 * path through Stops. The coroutines for changing the school and filling the ring block the
 * pointer with _isMoving, and each takes a turn from a Generation, so that a newer action makes
 * the older one stop. The finished choice goes out through the Chosen callback.
 */
#include "game/ui/spells/CastTable.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/records/GameTick.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/spells/CastRingLayout.hpp"
#include "game/ui/spells/SpellInfoPanel.hpp"
#include "game/ui/spells/enhanced/EnhancedCastLayout.hpp"

namespace Quillmere {

namespace {

constexpr double PassSeconds = 49 * GameTick::IrqSeconds; // the time in which signs appear or vanish

/// The element on which the table is drawn. In the enhanced look, the marble around it takes the pointer's events.
Ui::ElementPtr MakeGround(Ui::Element& stage, const EnhancedCastLayout* enhanced)
{
    constexpr float width = 1600, height = 676; // the screen above the party's bar
    const auto ground = std::make_shared<Ui::Element>("cast_table");
    PlaceAt(*ground, {0, 0, width, height});
    if (enhanced)
        ground->SetPicking(Ui::Picking::Ignore);
    (enhanced ? *enhanced->RingSheet() : stage).Insert(enhanced ? 2 : 0, ground);
    return ground;
}

RingView::Look LookOf(std::shared_ptr<const CastFiles> files, const EnhancedCastLayout* enhanced)
{
    // The look keeps a bare pointer to the layout, so it must not be called once the table has let
    // the layout go.
    if (enhanced)
        return [files = std::move(files), enhanced](Ui::Element& place, int index, int icon) {
            enhanced->PaintGem(place, files->Ring->Positions[index], index, icon);
        };
    return [files = std::move(files)](Ui::Element& place, int index, int icon) {
        using namespace CastRingLayout;
        // A resting place gets the slider picture for its own index; other icons are used as they
        // are.
        const int picture = icon == RestingIcon ? IconFor(SliderRingIcon, index) : icon;
        const auto& sprite = files->Icons.at(static_cast<std::size_t>(picture));
        if (!sprite)
            return;
        const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
        place.Style().Width(Ui::Px(size.x)).Height(Ui::Px(size.y));
        SpriteBackground::SetNativeSizeTopLeft(place, *sprite);
    };
}

} // namespace

CastTable::CastTable(Needs needs, Ui::Element& stage)
    : _needs(std::move(needs)), _ground(MakeGround(stage, _needs.Enhanced.get())),
      _ring(std::make_shared<RingView>(*_ground, _needs.Files->Ring, LookOf(_needs.Files, _needs.Enhanced.get()))),
      _sigil(std::make_shared<SigilView>(*_ground, _needs.Files->Palette, _needs.Enhanced != nullptr)),
      _signs(*_ground, _needs.Files), _page(_needs.Enhanced ? *_needs.Enhanced->PageSheet() : *_ground, _needs.Letters,
                                            _needs.Enhanced ? "enhanced-cast__line" : "")
{
    Listen();
    if (_needs.Enhanced)
        ListenToButtons();
}

void CastTable::SetOpen(bool isOpen)
{
    _isOpen = isOpen;
    // On opening, this picks up whatever the pointer already rests on. On closing, PointAt only
    // stores the place, so the picture stays as it is.
    PointAt(_pointer);
}

void CastTable::Remove()
{
    _isOpen = false;
    _buttons.clear();
    // New turns make the running coroutines stop at their next check, so they don't draw on a
    // removed table.
    _movements.Next();
    _fades.Next();
    _sigil->Show(-1);
    _ground->Remove();
}

void CastTable::Show()
{
    _ring->Rest();
    _sigil->Show(_needs.Choice->School());
    ShowSigns();
}

void CastTable::ShowSigns()
{
    _offered = _needs.Choice->Offered();
    if (_needs.Enhanced) {
        // Cleared before the dull signs are looked up, since these are the known ones besides
        // those on offer.
        if (_needs.Enhanced->IsClosed(_needs.Choice->School()))
            _offered.clear();
        _dull = _needs.Choice->KnownBesides(_offered);
    }
    _signs.Show(_offered, _dull);
    // The old index belongs to the old list. Without the reset, PointAt could find the same number
    // again, see no change and not show the new spell's words.
    _sign = -1;
    ShowNames();
    // Called after the signs are laid out, because Stops pairs each offered spell with its place.
    _needs.PlacesChanged();
    PointAt(_pointer);
}

void CastTable::ShowNames()
{
    const auto namesOf = [this](const std::vector<SpellSymbolNode>& nodes) {
        std::vector<std::string> names;
        for (const SpellSymbolNode& node : nodes)
            names.push_back(_needs.Files->Find(node.SpellId)->Name);
        return names;
    };
    _page.ShowNames(namesOf(_offered), namesOf(_dull));
    ShowState();
}

void CastTable::ShowState()
{
    if (!_needs.Enhanced)
        return;
    const SpellChoice& choice = *_needs.Choice;
    // The spell to stress is the chosen one while a power is being picked, otherwise the one under
    // the pointer, or -1 for none.
    const int meant = ChoosesPower() ? choice.Spell() : _sign >= 0 ? _offered[_sign].SpellId : -1;
    EnhancedCastLayout::State state{.School = choice.School(),
                                    .Members = static_cast<int>(_needs.Session->Marching.ActivePartyIndices.size()),
                                    .Slot = choice.Slot(),
                                    .CasterStats = choice.CasterText(),
                                    .Power = CastRingLayout::PreviewPower(_position),
                                    .IsTouch = _needs.IsTouch()};
    // Place i belongs to _offered[i]; ShowSigns keeps the two in step. Dull signs get no entry.
    for (std::size_t i = 0; i < _signs.Places().size(); i++)
        state.Signs.push_back({_signs.Places()[i],
                               {static_cast<float>(_offered[i].X), static_cast<float>(_offered[i].Y)},
                               _offered[i].SpellId == meant});
    if (ChoosesPower())
        state.Powers = choice.Powers();
    _needs.Enhanced->Show(state);
}

// ---- The school

Task<> CastTable::ChangeSchoolAsync(int school)
{
    constexpr int sound = 27, passes = 7;
    // TryGoBack comes first because a spell with its power still open has to be dropped before the
    // school changes. In the old look it refuses, and the school stays.
    if (!TryGoBack() || !_needs.Choice->ChooseSchool(school))
        co_return;
    // There are two turns because they end differently: choosing a spell takes a new movement but
    // lets the signs go on fading in, while another change of school stops both.
    const Turn movement = _movements.Next(), fade = _fades.Next();
    _isMoving = true;
    co_await Delay(PassSeconds);
    // Whoever took the newer turn now looks after _isMoving, so it isn't touched here.
    if (!movement.IsCurrent())
        co_return;
    _isMoving = false;
    _needs.Sounds->Cue(sound);
    // Hidden before the new signs are laid out, so they don't flash up at full strength.
    _signs.SetOpacity(0);
    ShowSigns();
    co_await _sigil->ChangeAsync(school);
    // The opacity goes from 1/7 to 7/7 in equal parts of PassSeconds. The pointer already works
    // during this time.
    for (int pass = 1; pass <= passes && fade.IsCurrent(); pass++) {
        _signs.SetOpacity(static_cast<float>(pass) / passes);
        co_await Delay(PassSeconds / passes);
    }
}

// ---- The pointer

void CastTable::Listen()
{
    const auto point = [this](const Ui::PointerEvent& event) {
        PointAt(event.Local(*_ground), event.kind == Ui::PointerKind::Touch);
    };
    Ui::Element* const ear = (_needs.Enhanced ? _needs.Enhanced->Everywhere() : _ground).get();
    ear->On<Ui::PointerMove>([point](Ui::PointerMove& event) { point(event); });
    ear->On<Ui::PointerDown>([this, point, ear](Ui::PointerDown& event) {
        const bool isFinger = event.kind == Ui::PointerKind::Touch;
        if (!isFinger && event.button >= PointerButton::Middle)
            return;
        // The sign must be stored before the call of point, because PointAt reads it to hold the
        // ring still. IsOnRing must be set after it, because it needs the new _positionAt.
        _gesture = {.Sign = ChoosesPower() && TakesPointer() ? SignAt(event.Local(*_ground)) : -1};
        point(event);
        _gesture.IsOnRing = _gesture.Sign < 0 && _positionAt >= 0;
        // A mouse acts on the press, a finger on the release. The capture lets the release arrive
        // here even if the finger has slid away; controls are left to handle their own touches.
        if (!isFinger)
            Tap(event.position, false);
        else if (!_needs.Enhanced || !_needs.Enhanced->IsControl(event.target))
            ear->Capture(event.pointer);
    });
    ear->On<Ui::PointerUp>([this, point](Ui::PointerUp& event) {
        if (event.kind != Ui::PointerKind::Touch)
            return;
        point(event);
        Tap(event.position, true);
    });
    ear->On<Ui::PointerLeave>([this](Ui::PointerLeave&) { PointAt({}); });
    // An element that gains the focus acts as if the pointer stood on its middle.
    _ground->On<Ui::FocusIn>([this](Ui::FocusIn& event) { PointAt(_ground->ToLocal(event.target->Bound().Centre())); });
}

void CastTable::PointAt(std::optional<Vec2> place, bool isFinger)
{
    // Stored even while the table is closed or moving, so that a later PointAt(_pointer) can catch
    // up.
    _pointer = place;
    if (!TakesPointer())
        return;
    if (ChoosesPower()) {
        _positionAt = place ? PowerPlaceAt(*place, isFinger) : -1;
        // In the enhanced look the last power stays chosen when the pointer leaves the ring;
        // otherwise it would be lost on the way to the Cast button. In the old look the choice
        // follows the pointer, even to none.
        const bool stays = _needs.Enhanced && (_positionAt < 0 || _gesture.Sign >= 0);
        if (!stays && std::exchange(_position, _positionAt) != _positionAt)
            ShowPower();
        return;
    }
    const int sign = SignAt(place);
    if (std::exchange(_sign, sign) == sign)
        return;
    if (sign >= 0)
        ShowWords(_offered[sign].SpellId, 0);
    else
        ShowNames();
}

int CastTable::PowerPlaceAt(Vec2 place, bool isFinger) const
{
    const PowerRange powers = _needs.Choice->Powers();
    // Only positions within the spell's own range of powers count. A finger gets the more generous
    // search for the nearest one.
    return (isFinger ? CastRingLayout::NearestPositionInBand : CastRingLayout::PositionAt)(
        _ring->Positions(), RoundEven(place.x), RoundEven(place.y), CastRingLayout::PositionForPower(powers.Minimum),
        CastRingLayout::PositionForPower(powers.Maximum));
}

int CastTable::SignAt(std::optional<Vec2> place) const
{
    return place ? CastRingLayout::SymbolAt(_offered, RoundEven(place->x), RoundEven(place->y)) : -1;
}

void CastTable::Tap(Vec2 panel, bool isFinger)
{
    if (!TakesPointer())
        return;
    const Ui::Element* const target = _ground->Host() ? _ground->Host()->Pick(panel).get() : nullptr;
    // Asked before the gesture is cleared, because the answer depends on where the press began.
    const bool isBeside = _needs.Enhanced && ChoosesPower() && TapsBesidePowers(target);
    _gesture = {};
    if (isBeside)
        return;
    PointAt(_pointer, isFinger); // during a press on a sign, the ring didn't follow the pointer
    Pick(isFinger);
}

/// While the player chooses a power: a tap on a sign changes the spell, one on empty ground drops it. False for others.
bool CastTable::TapsBesidePowers(const Ui::Element* target)
{
    const int sign = SignAt(_pointer);
    // Press and release must be on the same sign. A tap on the spell already chosen changes
    // nothing but still counts as handled.
    if (sign >= 0 && sign == _gesture.Sign) {
        const int spell = _offered[sign].SpellId;
        if (spell != _needs.Choice->Spell()) {
            // Dropped without TryGoBack, which would bring all the signs back just before the ring
            // fills again.
            DropSpell();
            Forget(ChooseSpellAsync(spell, _needs.IsTouch()));
        }
        return true;
    }
    // A press that began on the ring and slid off it isn't a tap on empty ground, so the spell is
    // kept.
    if (_gesture.IsOnRing || _positionAt >= 0 || sign >= 0 || _needs.Enhanced->IsControl(target))
        return false;
    TryGoBack();
    return true;
}

/// Takes the sign or power under the pointer. A finger would hide the power, so the enhanced look has a button for it.
void CastTable::Pick(bool isFinger)
{
    if (!TakesPointer())
        return;
    if (!ChoosesPower() && _sign >= 0)
        Forget(ChooseSpellAsync(_offered[_sign].SpellId, isFinger));
    else if (ChoosesPower() && _positionAt >= 0 && !(_needs.Enhanced && isFinger))
        _needs.Chosen(_needs.Choice->With(CastRingLayout::PreviewPower(_positionAt)));
}

void CastTable::ListenToButtons()
{
    _buttons.push_back(_needs.Enhanced->BackPressed.Connect([this] {
        // This asks only for _isOpen, so Back also works while the ring is still filling.
        if (_isOpen)
            TryGoBack();
    }));
    _buttons.push_back(_needs.Enhanced->CastPressed.Connect([this] {
        if (_isOpen && ChoosesPower() && _position >= 0)
            _needs.Chosen(_needs.Choice->With(CastRingLayout::PreviewPower(_position)));
    }));
}

void CastTable::DropSpell()
{
    _needs.Choice->DropSpell();
    // The new turn stops a ring that is still filling. That coroutine then returns without
    // clearing _isMoving, so it is cleared here.
    _movements.Next();
    _isMoving = false;
    _position = _positionAt = -1;
}

bool CastTable::TryGoBack()
{
    if (!ChoosesPower())
        return true;
    if (!_needs.Enhanced)
        return false;
    // The spell must go first: ShowSigns ends in PointAt, which would otherwise look for a power
    // instead of a sign.
    DropSpell();
    _ring->Rest();
    ShowSigns();
    return true;
}

// ---- The power

Task<> CastTable::ChooseSpellAsync(int spell, bool isFinger)
{
    if (!_needs.Choice->ChooseSpell(spell))
        co_return;
    const PowerRange powers = _needs.Choice->Powers();
    // With only one power there is nothing to pick, so the spell is taken at once. A finger in the
    // enhanced look still gets the ring and confirms with the Cast button, for which _position is
    // already set.
    if (powers.IsFixed()) {
        _position = CastRingLayout::PositionForPower(powers.Minimum);
        if (!_needs.Enhanced || !isFinger) {
            ShowPower();
            co_return _needs.Chosen(_needs.Choice->With(powers.Minimum));
        }
    }
    const Turn movement = _movements.Next();
    _isMoving = true;
    ShowWords(spell, 0);
    co_await _ring->FillAsync(powers, [movement] { return movement.IsCurrent(); });
    if (!movement.IsCurrent())
        co_return;
    _isMoving = false;
    ShowPower();
    for (const Ui::ElementPtr& sign : _signs.Places())
        sign->SetPicking(Ui::Picking::Ignore); // a finger near a sign means the ring now
    // From now on the keys reach the ring's positions instead of the signs.
    _needs.PlacesChanged();
    PointAt(_pointer);
}

void CastTable::ShowPower()
{
    _ring->ShowPowers(_needs.Choice->Powers(), _position, _needs.Enhanced != nullptr);
    ShowWords(_needs.Choice->Spell(), CastRingLayout::PreviewPower(_position));
}

void CastTable::ShowWords(int spell, int power)
{
    SpellPageView::Words words{.Title = _needs.Files->Find(spell)->Name};
    // A spell without a description shows just its name from the files.
    if (const SpellDescription* const description = _needs.Files->Describe(spell)) {
        words.Title = description->Name;
        words.Lines = SpellInfoPanel::BodyLines(*description, power, _needs.Choice->DamageOf(spell, power));
    }
    const int caster = _needs.Choice->Caster();
    if (PartyMembers& party = _needs.Session->Party; party.StatsOf(caster) && SpellInfoPanel::ShowsHealthStamina(spell))
        words.Health = SpellInfoPanel::HealthStaminaLine(party.Pool(caster), party.EffectivePoolMax(caster));
    _page.ShowSpell(words);
    ShowState();
}

// ---- Keys

std::vector<NavWidget> CastTable::Stops()
{
    std::vector<NavWidget> places;
    const auto add = [&](const Ui::ElementPtr& element, int x, int y) {
        const Vec2 middle{static_cast<float>(x), static_cast<float>(y)};
        const Vec2 size{CastRingLayout::CanonicalHitBoxWidth, CastRingLayout::CanonicalHitBoxHeight};
        const Vec2 corner = middle - size * 0.5f;
        places.push_back({
            .Element = element,
            .CanonicalRect = [=] { return Rect{corner.x, corner.y, size.x, size.y}; },
            .Primary =
                [this, middle] {
                    // Keys first move the pointer, then pick, so they obey the same checks as a
                    // click.
                    PointAt(middle);
                    Pick();
                },
            .IsForKeys = ChoosesPower(), // fingers pick a power on the ring itself
        });
    };
    if (!ChoosesPower()) {
        for (std::size_t i = 0; i < _offered.size(); i++)
            add(_signs.Places()[i], _offered[i].X, _offered[i].Y);
        return places;
    }
    const PowerRange powers = _needs.Choice->Powers();
    const int end = std::min(powers.Maximum, _needs.Files->PowerPlaces()); // the ring may lack a mod's fixed power
    // Power 1 is at index 0, so powers 3 to 7 give indices 2 to 6. A fixed power beyond the ring's
    // last place gives no stops, because the start is then not below the end.
    for (int i = std::max(0, powers.Minimum - 1); i < end; i++) {
        const RingPosition& position = _ring->Positions()[i];
        add(_ring->Places()[i], position.X, position.Y);
    }
    return places;
}

} // namespace Quillmere
