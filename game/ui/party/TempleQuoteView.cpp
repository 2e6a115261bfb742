/*
 * Shows the price of a cure as a block of text on the temple screen. Draw stores the member and
 * the price in the session, resolves the quote dialogue, takes the box from its resize action and
 * the padding from a style table, and adds the result to the stage. The box stays in _box, so that
 * the next Draw or Clear can remove it.
 */
#include "game/ui/party/TempleQuoteView.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/rules/DialogSlotPopulator.hpp"
#include "game/dialogue/rules/DialogTypeResolver.hpp"
#include "game/log/Logger.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/trade/TempleHeal.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/letters/GameTextBlock.hpp"
#include "game/ui/party/CharacterSheet.hpp"

namespace Quillmere {

void TempleQuoteView::Clear()
{
    if (const Ui::ElementPtr box = std::exchange(_box, nullptr))
        box->Remove();
}

/// The dialogue's text, with names and the price filled in.
static std::string TextOf(const DialogPlay& quote)
{
    constexpr int amount = 0;
    // The slots have to be filled before Words() is called. The amount passed here is 0; Draw has
    // already stored the price in the session as DialogAmount.
    DialogSlotPopulator::Assign(*quote.Slots, amount, DialogSlotPopulator::SourceQuotedMoney, 0, *quote.Context);
    return quote.Words();
}

void TempleQuoteView::Draw(Ui::Element& stage, int character, int groats)
{
    constexpr int pen = 10, shadowPen = 1, dialog = TempleHealEntry::PriceQuoteDialog;
    constexpr Vec2 shadow{CharacterSheetLayout::TextShadowOffsetX, CharacterSheetLayout::TextShadowOffsetY};
    // Actor and amount are set ahead of ResolveById, so that the dialogue is resolved for this
    // member and this price.
    _needs.Session->Marching.EventActor = character;
    _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogAmount, groats);
    const DialogPlayPtr quote = _needs.Dialogs->ResolveById(dialog);
    const auto styles = _needs.Resources->Load<const DialogStyleTable>(std::string(DialogStyleTable::ResourceId));
    const auto palette = _needs.Resources->Load<const PaletteResource>(std::string(TempleHealEntry::Palette));
    // Comes before the early returns: when the new quote can't be drawn, the price of the member
    // shown before must not stay up.
    Clear();
    if (!quote || !quote->Entry)
        return;
    const ResizeDialogAction* const area = quote->Entry->TryGetResizeAction();
    if (!area) {
        Logger("TempleHealScreen").LogWarning("TempleHealScreen: quote {Id} states no area; it is not drawn.", dialog);
        return;
    }
    constexpr DialogContext characterScreen{.FullScreenFlag2Active = true};
    // The style is resolved as for a full-screen page, from a context made here and not from the
    // quote's own.
    const int row = DialogTypeResolver::ResolveEffectiveStyleId(characterScreen, *quote->Entry);
    // Without the table, or with a row that it doesn't define, the text gets the default style and
    // is still drawn.
    const DialogStyle style = styles && styles->IsDefined(row) ? styles->Get(row) : DialogStyle();
    // Without a palette the list of pens is empty, and White and Black are the fallbacks for
    // letters and shadow below.
    const auto pens = palette ? PaletteColors::ToEngineColors(palette->Colors) : std::vector<Rgba>();

    _box = Ui::Inert("OrvTempleHealQuoteBox");
    _box->Style().Position(Ui::Position::Absolute);
    LayoutApplier::Apply(*_box, area->ToLayoutHint());
    const auto text = std::make_shared<GameTextBlock>(_needs.Fonts, _needs.Letters, "OrvTempleHealQuote");
    text->SetPicking(Ui::Picking::Ignore);
    // Inset sets the four sides at once, so Left and Right have to come after it.
    text->Style()
        .Position(Ui::Position::Absolute)
        .Inset(Ui::Px(0))
        .Left(Ui::Px(style.TextPadLeft))
        .Right(Ui::Px(style.TextPadRight))
        .JustifyContent(Ui::Justify::Center)
        .Color(PaletteColors::ResolvePen(palette.get(), pen, White))
        .TextShadow(Ui::TextShadow{shadow, 0, PaletteColors::ResolvePen(palette.get(), shadowPen, Black)});
    text->SetPageBox({.Top = style.TextPadTop, .Bottom = style.TextPadBottom});
    text->SetContent(_needs.Letters->PageText(TextOf(*quote)), pens, pen);
    _box->Add(text);
    stage.Add(_box);
}

} // namespace Quillmere
