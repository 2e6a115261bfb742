#include "game/ui/framework/templates/BackgroundImageLoader.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

Task<> BackgroundImageLoader::ShowAsync()
{
    const Ui::ElementPtr root = Object().Find<ScreenDocument>()->Root();
    const std::string key = Object().Find<UserInterfaceLoader>()->Files().Background;
    const auto picture = co_await _resources->LoadAssetAsync<const Sprite>(key);
    if (!picture || !root->Host())
        co_return; // the screen does without, or has gone
    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(root);
    _book->Show({.Surface = stage, .Page = picture->texture});
    stage->Style()
        .BackgroundImage(_book->WithTearsOpen(picture->texture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
}

} // namespace Quillmere
