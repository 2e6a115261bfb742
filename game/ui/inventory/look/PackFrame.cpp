/*
 * Redraws what surrounds the goods: the container's picture, the party's gold and the mark on the
 * active member. The picture and the purse are built anew and swapped for the elements kept from
 * the last drawing, so repeated calls leave no doubles. An enhanced layout supplies its own place
 * for the purse and marks the active member itself.
 */
#include "game/ui/inventory/look/PackFrame.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/ui/framework/LayoutApplier.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"
#include "game/ui/inventory/hand/PulsingSign.hpp"

namespace Quillmere {

// Takes the old element out before the new one goes in. When `on` is null, `by` is dropped and
// `shown` stays null, which is how callers make an element vanish and why they test it afterwards.
static void Replace(Ui::ElementPtr& shown, Ui::ElementPtr by, const Ui::ElementPtr& on)
{
    if (const Ui::ElementPtr before = std::exchange(shown, nullptr))
        before->Remove();
    if (on) {
        shown = std::move(by);
        on->Add(shown);
    }
}

void PackFrame::Draw(const PackView& pack, const PackLayout& layout)
{
    DrawWindow(pack);
    DrawMoney(pack, layout);
    DrawRing(pack);
}

/// A member's bag is open while one of its items is selected.
int PackFrame::PictureOf(const PackView& pack)
{
    // Shared keys come first, since their picture depends on neither the errand nor the selection.
    if (pack.Shown()->ContainerType == SaveGameContainerType::SharedKeys)
        return ContainerImage::MemberInventoryIndex;
    if (!pack.Errand().Container && pack.Shown()->IsPack() && (pack.Selected() || pack.IsHandling()))
        return ContainerImage::MemberInventorySelectedIndex;
    return pack.Errand().Picture;
}

void PackFrame::DrawWindow(const PackView& pack)
{
    constexpr int whileShown = 105; // the border's colour while the container's goods show
    Replace(_window, PulsingSign::MakeBorder("container_image", pack.Layout()), pack.Place(PackPlace::Window));
    if (!_window)
        return;
    _pictures->Show(*_window, fmt::format("INVMISC.BMX#{}", PictureOf(pack)));
    // A pack keeps the border it was made with; only other containers get the pen's colour here.
    if (!pack.Shown()->IsPack())
        _window->Style().BorderColor(pack.Pen(whileShown, White));
}

void PackFrame::DrawMoney(const PackView& pack, const PackLayout& layout)
{
    const auto money = Ui::Inert<Ui::Label>("inventory_money");
    money->SetClass("item-text");
    money->SetClass("pack-money");
    money->SetText(MoneyFormatter::Format(pack.Session().Progress.PartyGold, CurrencyStyle::Abbreviated));
    pack.Tools().Old.Text->Apply(*money);
    money->Style().TextShadow(
        Ui::TextShadow{{layout.Authored.TextShadowOffsetX, layout.Authored.TextShadowOffsetY}, 0, Black});
    LayoutApplier::Apply(*money, layout.Authored.MoneyReadout);
    Replace(_money, money, pack.Enhanced() ? pack.Enhanced()->PurseCanvas() : pack.Stage());
}

void PackFrame::DrawRing(const PackView& pack)
{
    constexpr int still = 7;
    const int member = pack.Errand().ActiveMember(pack);
    if (pack.Enhanced())
        return pack.Enhanced()->MarkOnly(EnhancedInventoryLayout::Mark::Active, member);
    // Below 0 nobody is active, and the null place only takes the old ring away.
    Replace(_ring, Ui::Box("pack-ring", "active_member_circle"),
            member < 0 ? nullptr : pack.Place(PackPlace::FirstMember + member));
    if (_ring)
        PulsingSign::ShowRing(*_pictures, *_ring, still);
}

} // namespace Quillmere
