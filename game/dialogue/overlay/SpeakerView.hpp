#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

#include <span>
#include <string>

namespace Quillmere {

class GameFontText;
class IResourceCache;
struct SlotPicture;

/// The speaker's face before the world, and his name below it.
namespace SpeakerView {

/// The face stands on the lower edge of the view. `scene` is what lies behind a member of the party who speaks in a
/// town, and gives the face its colours.
void ShowFace(const Ui::ElementPtr& page, const Rect& view, int speaker, const std::optional<SlotPicture>& scene,
              const std::string& palette, const std::shared_ptr<IResourceCache>& pictures);

void ShowName(Ui::Element& page, const std::string& name, std::span<const Rgba> pens, const GameFontText& letters);

} // namespace SpeakerView

} // namespace Quillmere
