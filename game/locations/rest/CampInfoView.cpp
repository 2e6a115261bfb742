/*
 * Puts a button with a question mark on the camp's stage, and a sheet of text that it opens and
 * closes. Whether the sheet is open is kept nowhere but in its display style, which Toggle changes
 * and IsOpen reads. Refresh writes the text anew: first the general rules, then a line for each
 * active member about what resting will do. It works on a closed sheet too, so the text is up to
 * date when the sheet opens.
 */
#include "game/locations/rest/CampInfoView.hpp"

#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/rules/party/Camp.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/StoneButton.hpp"

namespace Quillmere {

static std::string_view KeyFor(CampOutlook outlook)
{
    using enum CampOutlook;
    switch (outlook) {
    case FullyRested:
        return UiTemplates::CampOutlookFullyRested;
    case CampOutlook::NearDeath:
        return UiTemplates::CampOutlookNearDeath;
    case LosesGround:
        return UiTemplates::CampOutlookLosesGround;
    case NoGain:
        return UiTemplates::CampOutlookNoGain;
    case BeyondCamp:
        return UiTemplates::CampOutlookBeyondCamp;
    case HealthFirst:
        return UiTemplates::CampOutlookHealthFirst;
    case StaminaNext:
        break;
    }
    // StaminaNext leaves the switch and ends here, as would a value that has no case, so there is
    // a text for every outcome.
    return UiTemplates::CampOutlookStaminaNext;
}

static void Toggle(Ui::Element& sheet)
{
    const bool isOpen = sheet.Style().Display() != Ui::Display::None;
    sheet.Style().Display(isOpen ? Ui::Display::None : Ui::Display::Flex);
}

/// Moves a sheet with a long text up, so that it ends at the bottom of the screen.
static void KeepOnStage(Ui::GeometryChanged& event)
{
    // A sheet from 900 to 1300 on a stage 1200 high has an excess of 100, and its top moves to
    // 800. That changes its geometry and calls this again, but now the excess is 0 and nothing
    // more happens. The half pixel keeps small rounding errors from moving it again and again. The
    // sheet is only ever moved up here, not back down when its text gets shorter.
    const float excess = event.after.Bottom() - Canonical::Height;
    if (excess > 0.5f)
        event.target->Style().Top(Ui::Px(event.after.y - excess));
}

CampInfoView::CampInfoView(Ui::Element& stage, const Rect& camp, bool isOpen, Needs needs) : _needs(std::move(needs))
{
    constexpr Vec2 buttonCorner{695, 126};
    const auto button = std::make_shared<Ui::Element>("camp-info-button");
    button->SetClass("enhanced-camp-info-button");
    PlaceAt(*button, buttonCorner.x, buttonCorner.y);
    const Ui::ElementPtr disc = StoneButton::Dress(*button, *_needs.Art);
    disc->SetClass("enhanced-camp-info-disc");
    const auto mark = _needs.Letters->Write("?");
    mark->SetClass("enhanced-camp-info-mark");
    disc->Add(mark);
    // The button holds the sheet weakly, so it doesn't keep it alive, and a click after the sheet
    // is gone does nothing.
    button->OnClick([sheet = std::weak_ptr(_sheet)](Ui::Click&) {
        if (const auto shown = sheet.lock())
            Toggle(*shown);
    });
    stage.Add(button);

    _sheet->SetClass("enhanced-camp-info-panel");
    // The sheet begins where the camp's picture ends and is as wide. A long text would run off the
    // screen from there, which is why KeepOnStage listens before the sheet is added and filled.
    PlaceAt(*_sheet, camp.x, camp.Bottom())
        .Width(Ui::Px(camp.width))
        .BackgroundImage(_needs.Art->Find("parchment"))
        .Display(isOpen ? Ui::Display::Flex : Ui::Display::None);
    _sheet->On<Ui::GeometryChanged>(KeepOnStage);
    stage.Add(_sheet);
    Refresh();
}

bool CampInfoView::IsOpen() const
{
    return _sheet->Style().Display() != Ui::Display::None;
}

void CampInfoView::Refresh()
{
    _sheet->Clear();
    const auto write = [this](std::string text, std::string_view more = {}) {
        const auto line = std::make_shared<Ui::Label>();
        line->SetText(std::move(text));
        line->SetClass("enhanced-camp-info-line");
        if (!more.empty())
            line->SetClass(more);
        _sheet->Add(line);
    };
    for (const std::string_view rule :
         {UiTemplates::CampInfoPool, UiTemplates::CampInfoRate, UiTemplates::CampInfoConditions,
          UiTemplates::CampInfoNearDeath, UiTemplates::CampInfoModes})
        write(UiTemplates::Format(rule));
    PartyMembers& party = _needs.Session->Party;
    for (const int character : _needs.Session->Marching.ActivePartyIndices) {
        const ActorStats* const stats = party.StatsOf(character);
        // Members without stats get no line. For the others, conditions are taken to exist, as
        // they are read below without a check.
        if (!stats)
            continue;
        const CampOutlook outlook =
            CampOutlookRule::For((*stats)[ActorAttribute::Health], (*stats)[ActorAttribute::Stamina],
                                 *party.ConditionsOf(character), character);
        write(UiTemplates::Format(KeyFor(outlook), {{"name", party.NameOf(character)}}), "camp-info-member");
    }
}

} // namespace Quillmere
