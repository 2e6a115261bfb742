#pragma once

#include "game/records/party/ActorCondition.hpp"

#include <string>

/// What the game calls abilities and conditions. Empty for a number without one.
namespace Quillmere::ActorLabels {

std::string AttributeKey(int attributeNumber);
std::string ConditionKey(int conditionNumber);

std::string AttributeName(int attributeNumber);
std::string ConditionName(int conditionNumber);
std::string ConditionName(ActorCondition condition);

} // namespace Quillmere::ActorLabels
