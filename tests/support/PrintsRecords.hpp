#pragma once

#include "engine/base/Records.hpp"

#include <gtest/gtest.h>

/// Every test source begins with this: a comparison that fails shows described records as the log does, not as bytes.
template <class T>
    requires(boost::describe::has_describe_members<T>::value || boost::describe::has_describe_enumerators<T>::value)
class testing::internal::UniversalPrinter<T> {
public:
    static void Print(const T& value, std::ostream* to) { *to << Quillmere::ToText(value); }
};
