#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"

/// Texts on screens: credits, labels, topics of conversation and input fields.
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
