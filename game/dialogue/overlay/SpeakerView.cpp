/*
 * Puts the speaker on a dialogue page: a portrait with an optional town picture behind it, and a
 * name on a rounded plate. ShowFace and ShowName don't depend on each other and keep no state;
 * each adds new elements to the page, so a second call adds a second set. Both add from back to
 * front: the backdrop before the face, the shadow before the plate.
 */
#include "game/dialogue/overlay/SpeakerView.hpp"

#include "engine/base/Text.hpp"
#include "engine/graphics/Texture.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/dialogue/overlay/ActorFaceView.hpp"
#include "game/dialogue/overlay/StageWindow.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"
#include "game/log/Logger.hpp"
#include "game/records/cutscenes/SlotPicture.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

using PaletteColors::ResolvePen;

namespace {

// When the picture can't be loaded, `behind` stays without a background and the dialogue goes on;
// only the log tells.
void ShowScene(Ui::Element& behind, const SlotPicture& scene, IResourceProviderService& pictures)
{
    const std::string name = Upper(PaletteMapping::StripThreeLetterExtension(scene.Image)) + ".BMX#0";
    const std::string key = PaletteMapping::WithHostPalette(name, scene.Palette);
    if (const auto sprite = pictures.Load<const Sprite>(key))
        behind.Style().BackgroundImage(Ui::Picture(*sprite));
    else
        Logger("SpeakerView").LogWarning("Party speaker backdrop {Key} did not load.", key);
}

// `x` and `y` move the plate from its usual place. Without an `edge` it gets no border.
struct PlateLook {
    Rgba fill, text;
    std::optional<Rgba> edge;
    float x = 0, y = 0;
};

void AddPlate(Ui::Element& page, const std::string& name, const PlateLook& look, const GameFontText& letters)
{
    using namespace DialogSpeakerNamePill;
    const auto plate = Ui::Inert("OrvDialogSpeakerNamePill");
    // Moving the plate left by half its own width keeps it centred on CentreX however long the
    // name is. The minimum width holds for very short names.
    PlaceAt(*plate, CentreX + look.x, Top + look.y)
        .Height(Ui::Px(Bottom - Top))
        .MinWidth(Ui::Px(OuterWidth(0)))
        .Translate(Ui::Percent(-50), Ui::Px(0))
        .BorderRadius(Ui::Px(CapRadius))
        .BackgroundColor(look.fill);
    if (look.edge)
        plate->Style()
            .BorderLeftWidth(Ui::Px(ShadowOffsetX))
            .BorderRightWidth(Ui::Px(ShadowOffsetX))
            .BorderTopWidth(Ui::Px(ShadowOffsetY))
            .BorderBottomWidth(Ui::Px(ShadowOffsetY))
            .BorderColor(look.edge);
    const auto label = letters.Write(name);
    label->Style().Color(look.text).WhiteSpace(Ui::WhiteSpace::NoWrap);
    plate->Add(label);
    page.Add(plate);
}

} // namespace

void SpeakerView::ShowFace(const Ui::ElementPtr& page, const Rect& view, int speaker,
                           const std::optional<SlotPicture>& scene, const std::string& palette,
                           const std::shared_ptr<IResourceProviderService>& pictures)
{
    if (scene) {
        const auto behind = Ui::Inert("OrvDialogPartySpeakerBackdrop");
        PlaceAt(*behind, view);
        page->Add(behind);
        ShowScene(*behind, *scene, *pictures);
    }
    // The face is placed at the middle of the view's bottom edge, then moved left by half its
    // width and up by its full height. So portraits of any size stand on that edge: a view with x
    // 100 and width 400 has them centred on 300.
    const auto face = Ui::Inert("OrvDialogSpeakerFace");
    PlaceAt(*face, view.x + view.width / 2, view.Bottom()).Translate(Ui::Percent(-50), Ui::Percent(-100));
    page->Add(face);
    ActorFaceView::Apply(face, {.ActorNumber = speaker, .HostPalette = scene ? scene->Palette : palette}, pictures);
}

void SpeakerView::ShowName(Ui::Element& page, const std::string& name, std::span<const Rgba> pens,
                           const GameFontText& letters)
{
    using namespace DialogSpeakerNamePill;
    const Rgba shadow = ResolvePen(pens, ShadowPen);
    // The shadow holds the name too, in its own colour and so unreadable, because the label's
    // width decides how wide a plate gets. Without it the shadow would be too short for long
    // names.
    AddPlate(page, name, {.fill = shadow, .text = shadow, .x = ShadowOffsetX, .y = ShadowOffsetY}, letters);
    AddPlate(page, name, {ResolvePen(pens, FillPen), ResolvePen(pens, LabelPen), ResolvePen(pens, EdgePen)}, letters);
}

} // namespace Quillmere
