#include "game/ui/spells/CastTable.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/records/GameTick.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/spells/CastRingLayout.hpp"
#include "game/ui/spells/SpellInfoPanel.hpp"

namespace Quillmere {

namespace {

constexpr double PassSeconds = 49 * GameTick::IrqSeconds; // of signs that come and go

Ui::ElementPtr MakeGround(Ui::Element& stage)
{
    constexpr float width = 1600, height = 676; // above the bar of the party
    const auto ground = std::make_shared<Ui::Element>("cast_table");
    ground->Style().Position(Ui::Position::Absolute).Left(Ui::Px(0)).Top(Ui::Px(0));
    ground->Style().Width(Ui::Px(width)).Height(Ui::Px(height));
    stage.Insert(0, ground);
    return ground;
}

RingView::Look OldLook(std::shared_ptr<const CastFiles> files)
{
    return [files = std::move(files)](Ui::Element& place, int icon) {
        const auto& sprite = files->Icons.at(static_cast<std::size_t>(icon));
        if (!sprite)
            return;
        const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
        place.Style().Width(Ui::Px(size.x)).Height(Ui::Px(size.y));
        SpriteBackground::SetNativeSizeTopLeft(place, *sprite);
    };
}

} // namespace

CastTable::CastTable(Needs needs, Ui::Element& stage)
    : _needs(std::move(needs)), _ground(MakeGround(stage)),
      _ring(std::make_shared<RingView>(*_ground, _needs.Files->Ring, OldLook(_needs.Files))),
      _sigil(std::make_shared<SigilView>(*_ground, _needs.Files->Palette)), _signs(*_ground, _needs.Files),
      _page(*_ground, _needs.Letters)
{
    Listen();
}

void CastTable::SetOpen(bool isOpen)
{
    _isOpen = isOpen;
    PointAt(_pointer);
}

void CastTable::Remove()
{
    _isOpen = false;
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
    _signs.Show(_offered);
    _sign = -1;
    ShowNames();
    _needs.PlacesChanged();
    PointAt(_pointer);
}

void CastTable::ShowNames()
{
    std::vector<std::string> names;
    for (const SpellSymbolNode& node : _offered)
        names.push_back(_needs.Files->Find(node.SpellId)->Name);
    _page.ShowNames(names);
}

// ---- The school

Task<> CastTable::ChangeSchoolAsync(int school)
{
    constexpr int sound = 27, passes = 7;
    if (ChoosesPower() || !_needs.Choice->ChooseSchool(school))
        co_return;
    const Turn movement = _movements.Next(), fade = _fades.Next();
    _isMoving = true;
    co_await Delay(PassSeconds);
    if (!movement.IsCurrent())
        co_return;
    _isMoving = false;
    _needs.Sounds->Cue(sound);
    _signs.SetOpacity(0);
    ShowSigns();
    co_await _sigil->ChangeAsync(school);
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
    _ground->On<Ui::PointerMove>([point](Ui::PointerMove& event) { point(event); });
    _ground->On<Ui::PointerDown>([this, point](Ui::PointerDown& event) {
        point(event);
        if (event.kind == Ui::PointerKind::Touch)
            _ground->Capture(event.pointer);
        else if (event.button != PointerButton::Middle)
            Pick();
    });
    _ground->On<Ui::PointerUp>([this, point](Ui::PointerUp& event) {
        if (event.kind != Ui::PointerKind::Touch)
            return;
        point(event);
        Pick();
    });
    _ground->On<Ui::PointerLeave>([this](Ui::PointerLeave&) { PointAt({}); });
    _ground->On<Ui::FocusIn>([this](Ui::FocusIn& event) { PointAt(_ground->ToLocal(event.target->Bound().Centre())); });
}

void CastTable::PointAt(std::optional<Vec2> place, bool isFinger)
{
    _pointer = place;
    if (!TakesPointer())
        return;
    if (ChoosesPower()) {
        const int position = place ? PowerPlaceAt(*place, isFinger) : -1;
        if (std::exchange(_position, position) != position)
            ShowPower();
        return;
    }
    const int sign = place ? CastRingLayout::SymbolAt(_offered, RoundEven(place->x), RoundEven(place->y)) : -1;
    if (std::exchange(_sign, sign) == sign)
        return;
    if (sign >= 0)
        ShowWords(_offered[static_cast<std::size_t>(sign)].SpellId, 0);
    else
        ShowNames();
}

int CastTable::PowerPlaceAt(Vec2 place, bool isFinger) const
{
    const PowerRange powers = _needs.Choice->Powers();
    return (isFinger ? CastRingLayout::NearestPositionInBand : CastRingLayout::PositionAt)(
        _ring->Positions(), RoundEven(place.x), RoundEven(place.y), CastRingLayout::PositionForPower(powers.Minimum),
        CastRingLayout::PositionForPower(powers.Maximum));
}

void CastTable::Pick()
{
    if (!TakesPointer())
        return;
    if (!ChoosesPower() && _sign >= 0)
        Forget(ChooseSpellAsync(_offered[static_cast<std::size_t>(_sign)].SpellId));
    else if (ChoosesPower() && _position >= 0)
        _needs.Chosen(_needs.Choice->With(CastRingLayout::PreviewPower(_position)));
}

// ---- The power

Task<> CastTable::ChooseSpellAsync(int spell)
{
    if (!_needs.Choice->ChooseSpell(spell))
        co_return;
    const PowerRange powers = _needs.Choice->Powers();
    if (powers.IsFixed()) {
        _position = CastRingLayout::PositionForPower(powers.Minimum);
        ShowPower();
        co_return _needs.Chosen(_needs.Choice->With(powers.Minimum));
    }
    const Turn movement = _movements.Next();
    _isMoving = true;
    ShowWords(spell, 0);
    co_await _ring->FillAsync(powers, [movement] { return movement.IsCurrent(); });
    if (!movement.IsCurrent())
        co_return;
    _isMoving = false;
    ShowPower();
    _needs.PlacesChanged();
    PointAt(_pointer);
}

void CastTable::ShowPower()
{
    _ring->ShowPowers(_needs.Choice->Powers(), _position);
    ShowWords(_needs.Choice->Spell(), CastRingLayout::PreviewPower(_position));
}

void CastTable::ShowWords(int spell, int power)
{
    SpellPageView::Words words{.Title = _needs.Files->Find(spell)->Name};
    if (const SpellDescription* const description = _needs.Files->Describe(spell)) {
        words.Title = description->Name;
        words.Lines = SpellInfoPanel::BodyLines(*description, power, _needs.Choice->DamageOf(spell, power));
    }
    const int caster = _needs.Choice->Caster();
    if (const ActorStats* const stats = _needs.Session->Party.StatsOf(caster);
        stats && SpellInfoPanel::ShowsHealthStamina(spell))
        words.Health = SpellInfoPanel::HealthStaminaLine(_needs.Session->Party.EffectivePool(caster),
                                                         StatEngine::HealthPoolMax(stats->at(0), stats->at(1)));
    _page.ShowSpell(words);
}

// ---- Keys

std::vector<NavWidget> CastTable::Places()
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
                    PointAt(middle);
                    Pick();
                },
        });
    };
    if (!ChoosesPower()) {
        for (std::size_t i = 0; i < _offered.size(); i++)
            add(_signs.Places()[i], _offered[i].X, _offered[i].Y);
        return places;
    }
    const PowerRange powers = _needs.Choice->Powers();
    for (int i = std::max(0, powers.Minimum - 1); i < powers.Maximum; i++) {
        const RingPosition& position = _ring->Positions()[static_cast<std::size_t>(i)];
        add(_ring->Places()[static_cast<std::size_t>(i)], position.X, position.Y);
    }
    return places;
}

} // namespace Quillmere
