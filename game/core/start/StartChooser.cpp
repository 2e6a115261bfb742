/*
 * Builds a column of buttons, one for each entry of StartStates::All(), and suspends its caller
 * until one is clicked. A click only stores a pointer. The coroutine polls that pointer, takes its
 * document off the panel and then writes the chosen id to the device's settings, where the next
 * call finds it and marks that button. The returned pointer leads into the static list, so it
 * stays valid after the coroutine ends.
 */
#include "game/core/start/StartChooser.hpp"

#include "engine/platform/PreferenceStore.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/core/start/StartStates.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view LastStateKey = "Quillmere.DebugStart.LastState";
constexpr float Scale = 1.5f; // from the sizes below to the panel's units

std::shared_ptr<Ui::Button> MakeButton(const StartState& state, bool isLast)
{
    const auto button = std::make_shared<Ui::Button>(state.Id);
    // The spaces stand in for the arrow, so that names line up roughly. They show only because
    // white space is set to Pre below.
    button->SetText((isLast ? "▶  " : "     ") + state.Name);
    button->SetClass("text-button");
    button->Style()
        .Position(Ui::Position::Relative)
        .Height(Ui::Px(34 * Scale))
        .MarginTop(Ui::Px(4 * Scale))
        .PaddingLeft(Ui::Px(12))
        .FontSize(Ui::Px(15 * Scale))
        .TextShadow(Ui::TextShadow{})
        .WhiteSpace(Ui::WhiteSpace::Pre)
        .TextAnchor(Ui::TextAnchor{Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Left});
    return button;
}

} // namespace

Task<const StartState*> StartChooser::AskAsync(std::shared_ptr<Ui::Panel> panel)
{
    // With nothing stored yet, the first state gets the mark. A stored id that is no longer in the
    // list marks none.
    const std::string last = DeviceSettings().Text(LastStateKey).value_or(StartStates::All().front().Id);
    const StartState* chosen = nullptr;

    const Ui::ElementPtr document = panel->Open("StartStateSelector", 0);
    document->Style().AlignItems(Ui::Align::Center).JustifyContent(Ui::Justify::Center);
    const auto box = std::make_shared<Ui::Element>("states");
    box->Style().Width(Ui::Px(440 * Scale));
    const auto title = std::make_shared<Ui::Label>("title");
    title->SetText("Select start state");
    title->Style()
        .FontSize(Ui::Px(18 * Scale))
        .MarginBottom(Ui::Px(8 * Scale))
        .TextAnchor(Ui::TextAnchor{Ui::TextAnchor::Down::Top, Ui::TextAnchor::Across::Center});
    box->Add(title);
    for (const StartState& state : StartStates::All()) {
        const auto button = MakeButton(state, state.Id == last);
        // `chosen` lives in this coroutine's frame and `state` in the static list, so both
        // references hold while the buttons can be clicked.
        button->OnClick([&chosen, &state](Ui::Click&) { chosen = &state; });
        box->Add(button);
    }
    document->Add(box);

    co_await Finally([&] { return Until([&] { return chosen != nullptr; }); }, [&] { document->Remove(); });
    DeviceSettings().Set(LastStateKey, chosen->Id);
    DeviceSettings().Flush();
    Logger::For<StartState>().LogInformation("Start entry selected: {Entry}", chosen->Id);
    co_return chosen;
}

} // namespace Quillmere
