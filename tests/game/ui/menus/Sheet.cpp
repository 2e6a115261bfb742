#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/menus/SheetScreen.hpp"
#include "tests/game/core/flow/StoryHands.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// What one writes for a screen with a list, a button and a way out.
class Shelf final : public SheetScreen {
public:
    int Jars = 2;

protected:
    void Write(Ui::Element& paper) override
    {
        AddTitle(paper, UiTemplates::ModsTitle);
        Ui::Element& list = AddList(paper, "jars");
        for (int jar = 1; jar <= Jars; jar++)
            AddLine(list, fmt::format("A jar of quinces, number {}", jar));
        AddButton(paper, "eat", UiTemplates::ModsUninstall, [this] {
            Jars--;
            WriteAnew();
        });
        AddButton(paper, "leave", UiTemplates::EnhancedCancel, [this] { Close(); });
    }
};

} // namespace

TEST(SheetScreen, IsUsedByMouseKeysAndPad)
{
    HeadlessGame game([](Services& services) {
        AddPlainScreen<Shelf>(services, [](Shelf& shelf, Services& s) { shelf.Construct(SheetScreen::Tools::Of(s)); });
    });
    auto& navigator = game.services.Get<IScreenNavigator>();
    const auto shelf = game.services.Share<Shelf>();
    for (const Means& means : {ByMouse, ByKeys, ByPad}) {
        SCOPED_TRACE(means.name);
        StoryHands hands(game, means);
        shelf->Jars = 2;
        const Task<> shown = navigator.PushAndWaitAsync(shelf);
        game.Play(1);
        hands.Choose("#eat");
        game.Frames(2);
        EXPECT_EQ(game.hand.Find("#jars")->Children().size(), 1u);
        hands.Choose("#leave");
        game.Finish(shown);
        EXPECT_NE(navigator.Current(), shelf);
    }
}
