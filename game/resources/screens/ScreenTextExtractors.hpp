#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"

/// Small files of texts: the credits, what stands on screens, what can be typed there and what can be asked about.
namespace Quillmere {

namespace CredExtractor {
CreditsData Extract(std::string_view id, Stream& resourceStream);
}
namespace LabelExtractor {
LabelSet Extract(std::string_view id, Stream& resourceStream);
}
namespace KeywordExtractor {
KeywordList Extract(std::string_view id, Stream& resourceStream);
}
namespace InExtractor {
InputForm Extract(std::string_view id, Stream& resourceStream);
}

} // namespace Quillmere
