#include "game/ui/framework/templates/BackgroundImageLoader.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/templates/ScreenFinder.hpp"

namespace Quillmere {

BackgroundImageLoader::BackgroundImageLoader(std::string screen, std::shared_ptr<ScreenFinder> finder,
                                             std::shared_ptr<IResourceProviderService> resources,
                                             std::shared_ptr<IBookSpreadBackdrop> book)
    : _screen(std::move(screen)), _finder(std::move(finder)), _resources(std::move(resources)), _book(std::move(book))
{
}

Task<> BackgroundImageLoader::ShowAsync()
{
    const Ui::ElementPtr root = Object().Find<ScreenDocument>()->Root();
    const auto picture = co_await _resources->LoadAssetAsync<const Sprite>(_finder->FilesOf(_screen).Background);
    if (!picture || !root->Host())
        co_return; // the screen does without, or has gone
    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(root);
    _book->Show({.Surface = stage, .Page = picture->texture});
    stage->Style()
        .BackgroundImage(_book->WithTearsOpen(picture->texture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
}

} // namespace Quillmere
