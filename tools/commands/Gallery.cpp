/*
 * Fills a panel with the gallery, draws it at the size asked for and writes the screen to a
 * picture. The panel is updated after it is filled and before it is drawn, since Draw needs
 * elements that have their places.
 */
#include "tools/dev/Gallery.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Gallery, "gallery", "OUT.png WIDTH HEIGHT", "draws one of everything that the interface can do")
{
    if (arguments.size() != 3)
        throw Tools::WrongUse();
    const int width = ParseInt(arguments[1]), height = ParseInt(arguments[2]);
    Ui::Panel panel;
    panel.SetWindow(width, height);
    Tools::OpenGallery(panel);
    panel.Update();
    Renderer renderer(width, height);
    renderer.BeginFrame();
    panel.Draw(renderer);
    WriteFile(arguments[0], EncodePng(renderer.ReadScreen()));
    return 0;
}
