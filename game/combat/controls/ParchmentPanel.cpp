/*
 * Draws the parchment with its lines of text and rules, and the acting fighter's face beside it.
 * Build() must run first and creates the fixed elements; Show() and ShowPortrait() do nothing
 * without them. Show() keeps the last content and redraws only when it changes.
 */
#include "game/combat/controls/ParchmentPanel.hpp"

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/world/fights/HudLineLabel.hpp"

namespace Quillmere {

void ParchmentPanel::Build(const Ui::ElementPtr& stage, std::function<void()> clickFace)
{
    constexpr std::string_view picture = "PARCH.BMX#0";
    const auto sprite = _resources->Load<const Sprite>(std::string(picture));
    // Leaving here keeps `_panel` and `_portrait` null, which is what Show() and ShowPortrait()
    // test.
    if (!sprite) {
        _logger.LogWarning("ParchmentPanel: {Image} did not load; the combat panels are skipped.", picture);
        return;
    }
    const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
    _panel = Ui::Inert("OrvCombatParchmentPanel");
    // Fills the whole stage, so that the children can be placed in stage coordinates. It stays
    // hidden until there are lines to show.
    PlaceAt(*_panel, 0, 0).Right(Ui::Px(0)).Bottom(Ui::Px(0)).Display(Ui::Display::None);
    stage->Add(_panel);
    _parchment = Ui::Inert("OrvCombatParchmentPanelParchment");
    PlaceAt(*_parchment, {365, 774, size.x, size.y});
    SpriteBackground::SetNativeSizeTopLeft(*_parchment, *sprite);
    _panel->Add(_parchment);
    _portrait = Ui::Inert<ArchiveImage>(_resources);
    _portrait->SetName("OrvCombatParchmentPanelPortrait");
    PlaceAt(*_portrait, 70, 858).Display(Ui::Display::None);
    if (clickFace) {
        _portrait->SetPicking(Ui::Picking::Position);
        _portrait->OnClick([clickFace = std::move(clickFace)](Ui::Click&) { clickFace(); });
    }
    // The face is a child of the stage and not of the panel, so it stays visible when Show() hides
    // the panel.
    stage->Add(_portrait);
}

void ParchmentPanel::Show(std::shared_ptr<const CombatPanelContent> content, bool hasParchment)
{
    static constexpr Rgba pens[] = {{0.42f, 0.30f, 0.16f, 1}, {0.62f, 0.47f, 0.27f, 1}};
    if (!_panel)
        return;
    // Comes before the comparison below, because `hasParchment` isn't part of the content and may
    // change while the texts stay the same.
    _parchment->Style().Display(hasParchment ? Ui::Display::Flex : Ui::Display::None);
    CombatPanelContent wanted = content ? *content : CombatPanelContent();
    if (wanted == _shown)
        return;
    _shown = std::move(wanted);
    // The exchange empties `_drawn` for the new elements while the old ones are removed from the
    // panel.
    for (const Ui::ElementPtr& element : std::exchange(_drawn, {}))
        element->Remove();
    _panel->Style().Display(_shown.Lines.empty() ? Ui::Display::None : Ui::Display::Flex);
    // Rules without any lines are never drawn.
    if (_shown.Lines.empty())
        return;
    for (const HudPanelRule& rule : _shown.Rules) {
        const auto drawn = Ui::Inert("OrvCombatRule");
        PlaceAt(*drawn, static_cast<float>(rule.X), static_cast<float>(rule.Y))
            .Width(Ui::Px(static_cast<float>(rule.Width)))
            .Height(Ui::Px(HudPanelRule::Height))
            .BackgroundColor(pens[rule.Pen == 0 ? 0 : 1]);
        _drawn.push_back(drawn);
    }
    for (const HudPanelLine& line : _shown.Lines)
        _drawn.push_back(HudLineLabel(line, {static_cast<float>(line.X), static_cast<float>(line.Y)}, *_letters));
    // Rules were collected before lines, so the text lies above them where they meet.
    for (const Ui::ElementPtr& element : _drawn)
        _panel->Add(element);
    TextOverflowReport::CheckRows(_panel, false);
}

void ParchmentPanel::ShowPortrait(int head)
{
    if (!_portrait)
        return;
    // Head 3 loads "HEADS.BMX#3". Below 0 the address is cleared as well as the face hidden.
    _portrait->SetAddress(head < 0 ? "" : fmt::format("HEADS.BMX#{}", head));
    _portrait->Style().Display(head < 0 ? Ui::Display::None : Ui::Display::Flex);
}

} // namespace Quillmere
