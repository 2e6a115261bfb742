#pragma once

#include "game/records/party/ActorCondition.hpp"

#include <string>

/// The game's words for abilities and conditions, and their keys in UiStrings. Empty for an unknown number.
namespace Quillmere::ActorLabels {

std::string AttributeKey(int attributeNumber);
std::string ConditionKey(int conditionNumber);

std::string AttributeName(int attributeNumber);
std::string ConditionName(int conditionNumber);
std::string ConditionName(ActorCondition condition);

} // namespace Quillmere::ActorLabels
