/*
 * Draws rings on portraits in two ways that share the same painting code. An instance follows one
 * place in the party: Refresh() reads the member's stats and conditions and passes them to the
 * ring and the dots. Coin() and SetCoin() need no instance, because a coin's state lies in its
 * elements, which are found again by name. In both cases an element's data holds the value that
 * its paint handler reads, and Show() asks for a repaint only when that value differs.
 */
#include "game/ui/travel/pieces/PortraitRingView.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"

#include <numbers>

namespace Quillmere {

namespace {

// Coin() gives these names to its parts, and SetCoin() finds them by the same names.
constexpr std::string_view RingName = "coin-ring", BadgeName = "coin-badge";

void Arc(Ui::Painter& painter, Vec2 centre, float radius, double from, double to, Rgba color)
{
    constexpr float width = 0.12f; // of the radius
    if (from >= to)
        return;
    painter.Begin();
    // Shares of a turn become degrees, with -90 at the top: a share of 0.25 ends at 0 degrees, on
    // the right. The path runs half a stroke inside the edge: for a radius of 50 the stroke is 6
    // wide and follows a radius of 47, so it ends exactly at 50.
    painter.Arc(centre, radius * (1 - width / 2), static_cast<float>(from * 360 - 90),
                static_cast<float>(to * 360 - 90));
    painter.Stroke(color, radius * width);
}

/// The arcs go clockwise from the top: stamina, then health.
void DrawRing(Ui::Painter& painter, const Rect& place, const PortraitRing::Shares& shares)
{
    constexpr Rgba staminaColor{212 / 255.f, 160 / 255.f, 42 / 255.f, 1},
        healthColor{184 / 255.f, 50 / 255.f, 42 / 255.f, 1}, emptyColor{0, 0, 0, 0.5f};
    const float radius = std::min(place.width, place.height) / 2;
    // Written as a negation so that a NaN radius ends here too.
    if (!(radius > 0))
        return;
    // The dark ring is painted whole and first; what the two arcs leave uncovered is the missing
    // part.
    Arc(painter, place.Centre(), radius, 0, 1, emptyColor);
    Arc(painter, place.Centre(), radius, 0, shares.Stamina, staminaColor);
    Arc(painter, place.Centre(), radius, shares.Stamina, shares.Stamina + shares.Health, healthColor);
}

/// Draws a tick for a fighter who has acted.
void DrawBadge(Ui::Painter& painter, const Rect& place, const RingVariant& variant)
{
    constexpr float inset = 0.28f;
    const float width = place.width;
    if (variant != RingVariant::Acted || !(width > 0))
        return;
    painter.Begin();
    // In a square of 100 pixels the tick goes from 28, 50 through 45, 72 to 72, 28.
    painter.Move({place.x + inset * width, place.y + place.height / 2});
    painter.Line({place.x + 0.45f * width, place.Bottom() - inset * width});
    painter.Line({place.Right() - inset * width, place.y + inset * width});
    painter.Stroke(White, std::max(1.5f, width * 0.16f), Ui::Cap::Round);
}

/// An element that draws the value it carries.
template <class T, void Draw(Ui::Painter&, const Rect&, const T&)>
Ui::ElementPtr Shown(std::string_view name, std::string_view cls)
{
    const auto element = Ui::Box(cls, std::string(name));
    // Show() and the paint handler cast the data to T, which throws unless a T is there from the
    // start.
    element->data = T();
    // The handler holds a plain pointer, because a shared one would make the element own itself
    // and never be freed.
    element->OnPaint([self = element.get()](Ui::Painter& painter) {
        Draw(painter, self->Content(), std::any_cast<const T&>(self->data));
    });
    return element;
}

// T must be exactly the type the element was made with in Shown(), or the cast throws.
template <class T>
void Show(Ui::Element& element, const T& value)
{
    if (std::any_cast<T&>(element.data) == value)
        return;
    element.data = value;
    element.Repaint();
}

Ui::ElementPtr Ring(std::string_view name)
{
    return Shown<PortraitRing::Shares, DrawRing>(name, "enhanced-hud__ring");
}

/// Makes the head's picture a round face, or a portrait again.
void SetFace(Ui::Element& head, bool isOn)
{
    for (const Ui::ElementPtr& picture :
         head.FindAll([](const Ui::Element& element) { return element.HasClass("party-head"); }))
        picture->SetClass("enhanced-hud__face", isOn);
}

} // namespace

PortraitRingView::PortraitRingView(std::shared_ptr<GameSession> session, Ui::ElementPtr head, std::size_t slot)
    : _session(std::move(session)), _head(std::move(head)), _ring(Ring({})), _dots(std::make_shared<Ui::Element>()),
      _slot(slot)
{
    _dots->SetPicking(Ui::Picking::Ignore);
    _dots->SetClass("enhanced-hud__ring");
    SetFace(*_head, true);
    // The ring goes below the head's picture, and the dots go on top of it.
    _head->Insert(0, _ring);
    _head->Add(_dots);
    Refresh();
}

PortraitRingView::~PortraitRingView()
{
    _ring->Remove();
    _dots->Remove();
    SetFace(*_head, false);
}

void PortraitRingView::Refresh()
{
    const auto& party = _session->Marching.ActivePartyIndices;
    const bool isThere = _slot < party.size();
    // The elements are hidden rather than removed, so that they can come back when the place is
    // filled again.
    for (const Ui::ElementPtr& element : {_ring, _dots})
        element->Style().Visibility(isThere ? std::nullopt : std::optional(Ui::Visibility::Hidden));
    // Must stay before the lookup below, which would read past the party's end.
    if (!isThere)
        return;
    const int character = party[_slot];
    const PartyMembers& members = _session->Party;
    Show(*_ring, PortraitRing::Fractions(members.PeekEffectiveStat(character, ActorAttribute::Stamina),
                                         members.PeekEffectiveStat(character, ActorAttribute::Health),
                                         members.EffectivePoolMax(character)));
    ShowConditions(character);
}

/// The dots begin at the bottom and go on clockwise.
void PortraitRingView::ShowConditions(int character)
{
    constexpr double first = 0.5, next = 0.18; // half turns
    // Left and Top set a dot's corner, so half its size is taken off. The first dot, at 90
    // degrees, gets left 41 and top 87, which puts its centre at 50, 96.
    constexpr double radius = 46, half = 9;    // percent of the ring
    const ActorConditions* const conditions = _session->Party.ConditionsOf(character);
    unsigned now = 0;
    // Each condition sets the bit of its enum value. Without a conditions object the mask is 0,
    // which clears the dots.
    for (const ActorCondition condition : AllActorConditions)
        now |= static_cast<unsigned>(conditions && conditions->Has(condition)) << static_cast<int>(condition);
    // Stores the new mask and compares the old one, so the dots are rebuilt only on a change. The
    // initial 0 matches the empty element.
    if (std::exchange(_conditions, now) == now)
        return;
    _dots->Clear();
    double angle = first * std::numbers::pi;
    for (const ActorCondition condition : AllActorConditions) {
        if (!(now >> static_cast<int>(condition) & 1))
            continue;
        const auto dot = Ui::Box("enhanced-hud__dot");
        dot->SetClass(fmt::format("enhanced-hud__dot--{}", ToText(condition)));
        dot->Style()
            .Left(Ui::Percent(static_cast<float>(std::cos(angle) * radius + 50 - half)))
            .Top(Ui::Percent(static_cast<float>(std::sin(angle) * radius + 50 - half)));
        _dots->Add(dot);
        // Moves on only after a dot that shows, so the dots stay 32.4 degrees apart without gaps.
        angle += next * std::numbers::pi;
    }
}

Ui::ElementPtr PortraitRingView::Coin(Ui::Element& head)
{
    const Ui::ElementPtr ring = Ring(RingName);
    head.Insert(0, ring);
    head.Add(Shown<RingVariant, DrawBadge>(BadgeName, "enhanced-ring__badge"));
    return ring;
}

void PortraitRingView::SetCoin(Ui::Element& head, PortraitRing::Shares shares, RingVariant variant)
{
    // The order must be that of RingVariant's values, since the index is compared with the
    // variant's number.
    constexpr std::string_view classes[] = {"enhanced-ring--ready", "enhanced-ring--active", "enhanced-ring--acted",
                                            "enhanced-ring--down", "enhanced-ring--summon"};
    for (std::size_t i = 0; i < std::size(classes); i++)
        head.SetClass(classes[i], i == static_cast<std::size_t>(variant));
    // Looks only at direct children, which is where Coin() puts the ring and the badge.
    for (const Ui::ElementPtr& child : head.Children()) {
        if (child->Name() == RingName)
            Show(*child, shares);
        else if (child->Name() == BadgeName)
            Show(*child, variant);
    }
}

} // namespace Quillmere
