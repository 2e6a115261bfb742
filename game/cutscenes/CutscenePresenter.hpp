#pragma once

#include "game/cutscenes/CutscenePlayer.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"

namespace Quillmere {

class GameSession;
class IWindow;
struct AnimatorResource;

namespace Ui {
class Panel;
}

class CutscenePresenter final : public ICutscenePresenter, public OwnsFlows {
public:
    struct Needs {
        CutscenePlayer::Needs Play;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IBookSpreadBackdrop> Backdrop;
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IWindow> Window;
        std::shared_ptr<GameSession> Session;
    };
    explicit CutscenePresenter(Needs needs);

    ScreenPtr View() override { return _view; }
    Task<bool> PlayCutsceneAsync(std::string name, bool attractMode) override;
    Task<bool> PlayCutsceneTagsAsync(CutsceneTags play) override;
    std::optional<SlotPicture> TryGetSlotResources(int slot) const override;
    void Cancel() override;

private:
    struct Cutscene {
        std::shared_ptr<const AnimatorResource> Scripts;
        std::shared_ptr<CutscenePlayer> Player; // null when the cut-scene is missing
    };
    Cutscene Begin(const std::string& name, CutscenePlayer::Kind kind, std::string_view caller);
    Task<> PlayScriptAsync(std::shared_ptr<CutscenePlayer> player, std::string script,
                           std::shared_ptr<std::set<int>> played, bool isByTag) const;
    Task<> PlaySceneAsync(std::shared_ptr<CutscenePlayer> player, int scene, std::size_t first, Logger steps) const;

    const Needs _needs;
    const ScreenPtr _view;
    const Logger _logger = Logger::For<CutscenePresenter>();
    std::weak_ptr<CutscenePlayer> _latest;
};

} // namespace Quillmere
