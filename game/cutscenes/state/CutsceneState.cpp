#include "game/cutscenes/state/CutsceneState.hpp"

#include "engine/graphics/Canvas.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/drawing/Drawing.hpp"
#include "game/cutscenes/CutSceneView.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

CutsceneState::CutsceneState(Needs needs, std::vector<Rgba> palette)
    : Resources(std::make_shared<ResourceSet>(needs.Cache)),
      Layers(needs.View->Canvas()->Width(), needs.View->Canvas()->Height()), Palettes(std::move(palette)),
      Pictures(Resources), _needs(std::move(needs))
{
}

void CutsceneState::ShowScreen(const std::string& file)
{
    const auto screen = Resources->Get<IndexedTexture>(file);
    if (!screen)
        return;
    Drawing::DrawImage(*screen, 0, 0, Orientation::Normal, {1, 1}, *this);
    Layers.Copy(SceneLayers::Drawn, SceneLayers::Background);
    ShowPage(*screen);
}

void CutsceneState::ShowPicture(int picture)
{
    static const Material colors(FindShader("Custom/TextureWithZeroClip"));
    DrawPens(picture);
    Canvas(*_needs.View->Canvas()).Fill(Layers.At(picture).Colors, colors);
    Present();
}

void CutsceneState::ShowPens(int picture)
{
    DrawPens(picture);
    Present();
}

void CutsceneState::DrawPens(int picture)
{
    static const NameId palette = Name("_PaletteTex");
    static const Shader* const shader = FindShader("Custom/CutScenes/IndexedTexture");
    Material pens(shader);
    pens.Set(palette, Palettes.Texture());
    Canvas(*_needs.View->Canvas()).Fill(Layers.At(picture).Pens, pens);
}

void CutsceneState::Present()
{
    _needs.View->Show();
    _needs.Pages->CutsceneFrameShown();
}

void CutsceneState::ShowPage(const IndexedTexture& page)
{
    IsBlanked = false;
    _pageLight = 1;
    _needs.Backdrop->Show({.Surface = _needs.View->Picture(), .Page = page.Texture});
}

void CutsceneState::LightPage(float light)
{
    _pageLight = light;
    _needs.Backdrop->Dim(_needs.View->Picture(), light);
}

} // namespace Quillmere
