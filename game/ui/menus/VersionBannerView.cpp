/*
 * Turns a press of V into a banner that covers the whole stage until the next click or tap. OnKey
 * starts ShowAsync without waiting for it. ShowAsync builds the elements with Make, puts them on
 * the canonical stage, pushes an input layer and then waits. The layer and the elements are given
 * back together in the cleanup half of Finally.
 */
#include "game/ui/menus/VersionBannerView.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/log/Logger.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/text/KeyScancode.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

bool VersionBannerView::OnKey(int scancode, const Ui::ElementPtr& documentRoot) const
{
    if (scancode != KeyScancode::Of(U'V'))
        return false;
    Forget(ShowAsync(documentRoot), Logger("VersionBannerView"));
    return true;
}

Ui::ElementPtr VersionBannerView::Make() const
{
    const auto palette = _needs.Resources->Load<const PaletteResource>("OPTIONS.PAL");
    const auto pen = [&](int number) { return PaletteColors::ResolvePen(palette.get(), number, Black); };
    const auto box = Ui::Inert();
    // Centred across a stage 1600 wide: 550 + 500 / 2 = 800.
    PlaceAt(*box, {550, 324, 500, 72})
        .BackgroundColor(pen(169))
        .BorderLeftWidth(Ui::Px(5))
        .BorderLeftColor(pen(171))
        .BorderRightWidth(Ui::Px(5))
        .BorderRightColor(pen(174))
        .BorderBottomWidth(Ui::Px(6))
        .BorderBottomColor(pen(175));
    const auto text =
        _needs.Letters->Write(UiTemplates::Format(UiTemplates::VersionBannerKey, {{"version", _needs.Version}}));
    text->Style()
        .Position(Ui::Position::Absolute)
        .Inset(Ui::Px(0))
        .TextAnchor(Ui::TextAnchor{Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Center})
        .Color(pen(174))
        .TextShadow(Ui::TextShadow{{0, 6}, 0, pen(170)});
    box->Add(text);
    const auto banner = std::make_shared<Ui::Element>("version-banner"); // takes all clicks
    banner->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    banner->Add(box);
    return banner;
}

Task<> VersionBannerView::ShowAsync(Ui::ElementPtr documentRoot) const
{
    const Ui::ElementPtr banner = Make();
    CanonicalStage::GetOrCreate(documentRoot)->Add(banner);
    Connection keys = _needs.Layers->Push(ActionLayer{.Id = "version-banner"});
    co_await Finally(
        [&]() -> Task<> {
            // Lets one update pass, so that a press of the present frame doesn't close the banner
            // at once.
            co_await NextUpdate();
            co_await Until([&] {
                const PointerState now = _needs.Pointer->Now();
                // Besides a press, two things end the wait: the banner has been taken off its host
                // by someone else, or the pointer can't point, so that no click could close it.
                return !banner->Host() || !now.CanPoint || now.Primary.PressedThisFrame ||
                       now.Secondary.PressedThisFrame;
            });
        },
        [&] {
            // The layer must go with the banner, or it would stay on the stack with nothing to
            // show for it.
            keys.End();
            banner->Remove();
        });
}

} // namespace Quillmere
