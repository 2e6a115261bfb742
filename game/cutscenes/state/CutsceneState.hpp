#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/assets/drawing/IDrawingSurface.hpp"
#include "game/cutscenes/state/FrameRequests.hpp"
#include "game/cutscenes/state/SceneLayers.hpp"
#include "game/cutscenes/state/ScenePalettes.hpp"
#include "game/cutscenes/state/ScenePictures.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"

#include <set>

namespace Quillmere {

class CutSceneView;
class IBookSpreadBackdrop;
class IMidiPlaybackManager;
class IPageCurl;
struct IndexedTexture;

/// What an animation's commands work on: its pictures and palettes, and what a frame asks CutscenePlayer to do.
class CutsceneState final : public IDrawingSurface, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<CutSceneView> View;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<IPageCurl> Pages;
        std::shared_ptr<IBookSpreadBackdrop> Backdrop;
    };
    CutsceneState(Needs needs, std::vector<Rgba> palette);

    ~CutsceneState();

    const std::shared_ptr<ResourceSet> Resources;
    SceneLayers Layers;
    ScenePalettes Palettes;
    std::map<int, std::string> PaletteFiles; // keys are the palettes' slots
    ScenePictures Pictures;
    FrameRequests Requests;
    std::set<std::string> Loops; // sounds that repeat until they are stopped

    // Both are indexes into the palette.
    int ForegroundColor = 0;
    int BackgroundColor = 0;
    Quillmere::ClipArea Clip;
    int SavedRect = 0;      // the slot that commands for saved rectangles use
    int FramesDuration = 5; // each frame stays for this many ticks and one more
    struct PenRange {
        int Start = 0, End = 0;
    };
    std::array<PenRange, 3> Ranges; // parts of the palette whose colours a command can rotate

    /// True while scenes are skipped: fades and wipes end at once, no dialogue opens, and no picture is shown.
    bool IsHurried = false;
    /// True while the same frames repeat. Their commands aren't logged again.
    bool IsRepeating = false;

    FrameCommandPtr Command;
    std::string Place; // where the command stands: "INTRO.TTM, frame 9"
    /// To be called before a fault of the command is logged: says in the log where it stands. False when the log has
    /// the fault already, since frames may repeat.
    bool LocateFault();
    /// Loads a file that the command needs. Null when the file is missing, which is logged.
    template <class T>
    std::shared_ptr<const T> Need(const std::string& file, std::string_view type)
    {
        auto found = Resources->Get<T>(file);
        if (!found && LocateFault()) {
            Logger("ResourceSet").LogWarning("Failed to get resource with key: {Key}", file);
            _logger.LogError("Failed to load {ResourceType} with filename {Filename}", type, file);
        }
        return found;
    }

    /// Draws a full-screen picture and makes it the background. Returns false when it is missing.
    bool ShowScreen(const std::string& file);

    /// Shows a picture of Layers in the window.
    void ShowPicture(int picture);
    /// Shows what the frame has drawn so far. While that is nothing, the picture before it stays.
    void ShowDrawnSoFar();
    bool HasShown() const; // any picture
    /// Shows the old picture even if a mod has another one, whose colours aren't in the palette.
    void ShowPens(int picture);

    // These show the open book around a full-screen picture.
    void ShowPage(const std::string& file);
    void LightPage(float light); // 0 is dark
    float PageLight() const { return _pageLight; }
    bool IsBlanked = false; // a command has filled the whole screen

    IMidiPlaybackManager& Music() const { return *_needs.Music; }
    IPageCurl& Pages() const { return *_needs.Pages; }

    Target& CurrentIndexedBuffer() const override { return *Layers.At(SceneLayers::Drawn).Pens; }
    Target& CurrentDirectBuffer() const override { return *Layers.At(SceneLayers::Drawn).Colors; }
    Quillmere::ClipArea ClipArea() const override { return Clip; }
    Vec2 ScaleFromOriginal() const override { return Layers.ScaleFromOriginal(); }
    const std::vector<Rgba>& CurrentPalette() const override { return Palettes.Current(); }
    bool IsLogged() const override { return !IsRepeating; }

private:
    TexturePtr PageOf(const std::string& file);
    void DrawPens(int picture);
    void Present();

    const Needs _needs;
    const Logger _logger{"CutsceneState"};
    const Material _newPictures{FindShader("Custom/TextureWithZeroClip")};
    Material _pens{FindShader("Custom/CutScenes/IndexedTexture")};
    std::set<FrameCommandPtr> _faulty;
    std::map<std::string, TexturePtr> _pages;
    float _pageLight = 1;
};

} // namespace Quillmere
