/*
 * Brings the scene's layers to the screen and keeps the page behind them in step. ShowPicture and
 * ShowPens fill the view's canvas from one layer and then call Present, while ShowPage, PageOf and
 * LightPage look after the page around the picture. The two halves share IsBlanked: while it is
 * set, DrawPens takes away the table, except under Previous, and ShowPage resets it together with
 * the light.
 */
#include "game/cutscenes/state/CutsceneState.hpp"

#include "engine/graphics/Canvas.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/drawing/Drawing.hpp"
#include "game/cutscenes/CutSceneView.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

// Members are initialised in the order of their declaration, so _needs, which takes over needs,
// has to be declared after those that read it.
CutsceneState::CutsceneState(Needs needs, std::vector<Rgba> palette)
    : Resources(std::make_shared<ResourceSet>(needs.Resources)),
      Layers(needs.View->Canvas()->Width(), needs.View->Canvas()->Height()), Palettes(std::move(palette)),
      Pictures(Resources), _needs(std::move(needs))
{
    _pens.Set(Name("_PaletteTex"), Palettes.Texture());
    _logger.LogDebug("Constructor: All required shaders found.");
    _logger.LogDebug("Constructor: Materials created.");
    _logger.LogDebug("Initialize: Default palette set.");
    _logger.LogInformation("Initialize: Completed successfully.");
}

CutsceneState::~CutsceneState()
{
    _logger.LogDebug("Dispose: Releasing resources.");
}

bool CutsceneState::LocateFault()
{
    // A command counts once, so a fault in a frame that repeats is logged only the first time.
    // Callers use the result to decide on their own message.
    const bool isNew = _faulty.insert(Command).second;
    if (isNew)
        _logger.LogWarning("{Place}: {Command}", Place, Command ? Command->ToText() : "");
    return isNew;
}

bool CutsceneState::ShowScreen(const std::string& file)
{
    const auto screen = Resources->Get<IndexedTexture>(file);
    if (!screen)
        return false;
    Drawing::DrawImage(*screen, 0, 0, Orientation::Normal, {1, 1}, *this);
    Layers.Copy(SceneLayers::Drawn, SceneLayers::Background);
    if (Clip.IsWhole() || IsBlanked) // a part of a screen lies on the page that is there
        ShowPage(file);
    return true;
}

void CutsceneState::ShowPicture(int picture)
{
    DrawPens(picture);
    // The coloured layer goes over the pens, so it has to be filled second.
    if (const auto& colors = Layers.At(picture).Colors; colors->HasContents())
        Canvas(*_needs.View->Canvas()).Fill(colors, _newPictures);
    Present();
}

void CutsceneState::ShowDrawnSoFar()
{
    // With nothing drawn, only a view that isn't shown yet goes on, so that it gets its first
    // picture.
    if (!Layers.HasDrawn() && HasShown())
        return;
    ShowPicture(SceneLayers::Drawn);
    Layers.Copy(SceneLayers::Drawn, SceneLayers::Previous); // fades and wipes that follow begin with it
}

bool CutsceneState::HasShown() const
{
    return _needs.View->IsShown();
}

void CutsceneState::ShowPens(int picture)
{
    DrawPens(picture);
    Present();
}

void CutsceneState::DrawPens(int picture)
{
    Canvas(*_needs.View->Canvas()).Fill(Layers.At(picture).Pens, _pens);
    if (IsBlanked && picture != SceneLayers::Previous)
        _needs.View->Picture()->Clear(); // takes away the table beyond the page's torn edge
}

void CutsceneState::Present()
{
    // The canvas has been filled all the same; just the showing is skipped.
    if (IsHurried)
        return;
    _needs.View->Show();
    _needs.Pages->CutsceneFrameShown();
}

void CutsceneState::ShowPage(const std::string& file)
{
    IsBlanked = false;
    _pageLight = 1;
    const Ui::ElementPtr& picture = _needs.View->Picture();
    picture->Clear();
    const TexturePtr page = PageOf(file);
    if (!page)
        return;
    _needs.Backdrop->Show({.Surface = picture, .Page = page});
    if (const Ui::ElementPtr table = _needs.Backdrop->BeyondTears(page))
        picture->Add(table);
}

TexturePtr CutsceneState::PageOf(const std::string& file)
{
    TexturePtr& page = _pages[file];
    const auto screen = Resources->Get<IndexedTexture>(file);
    // A page keeps the colours of its first making, even if the palette changes later. A missing
    // screen leaves an empty entry, so the next call tries again.
    if (page || !screen)
        return page;
    const auto own = Resources->Get<PaletteResource>(ImageConverter::PaletteKey(file, -1));
    return page = screen->InColors(own ? PaletteColors::ToEngineColors(own->Colors) : Palettes.Latest());
}

void CutsceneState::LightPage(float light)
{
    _pageLight = light;
    const Ui::ElementPtr& picture = _needs.View->Picture();
    _needs.Backdrop->Dim(picture, light);
    // Dim is given only the picture, so the children that ShowPage added get their opacity here.
    for (const Ui::ElementPtr& table : picture->Children())
        table->Style().Opacity(light);
}

} // namespace Quillmere
