/*
 * Puts one centred text into a window that brings all it needs: its own renderer, its own panel
 * and a font out of the embedded files. It then repeats pump, check for presses, layout, draw and
 * present until the window closes, something is pressed or the frames are used up. The call blocks
 * until then.
 */
#include "app/MessageWindow.hpp"

#include "engine/base/Files.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/Window.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

void ShowMessageWindow(const std::string& title, const std::string& text, std::optional<int> mostFrames)
{
    Window window(title, 1000, 500);
    Renderer renderer(window.Handle());
    Ui::Panel panel;
    const auto letters = std::as_bytes(std::span(FindEmbedded("fonts/alegreya.ttf").value()));
    panel.SetDefaultFont(std::make_shared<const Ui::Font>(
        Ui::Font{.regular = Ui::FontFace::Load({letters.begin(), letters.end()}, "alegreya.ttf")}));
    const Ui::ElementPtr document = panel.Open("Message", 0);
    document->Style().AlignItems(Ui::Align::Center).JustifyContent(Ui::Justify::Center);
    const auto label = std::make_shared<Ui::Label>("text");
    label->SetText(text);
    label->Style().Color(White).FontSize(Ui::Px(60)).Width(Ui::Percent(90)).WhiteSpace(Ui::WhiteSpace::PreWrap);
    document->Add(label);

    Devices devices;
    bool isClosed = false;
    const Connection closing = window.Closed.Connect([&] { isClosed = true; });
    constexpr int aMoment = 60; // frames in which presses don't count: they were meant for the game
    // Without `mostFrames` the count sets no end; with 0 the text is never drawn.
    for (int frame = 0; window.Pump(devices) && !isClosed && (!mostFrames || frame < *mostFrames); frame++) {
        devices.BeginFrame();
        // Frame 60 still ignores presses, so the first that can close the window comes in frame
        // 61.
        if (frame > aMoment && !devices.AllWentDown().empty())
            return;
        panel.SetWindow(window.Width(), window.Height(), window.DotsPerInch());
        panel.Update();
        renderer.Frame([&] { panel.Draw(renderer); }, true);
        window.Present();
    }
}

} // namespace Quillmere
