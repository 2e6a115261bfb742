#pragma once

#include "engine/base/Records.hpp"

#include <boost/pfr/core.hpp>
#include <gtest/gtest.h>

// Every test source begins with this: a comparison that fails shows values, not bytes.

/// Prints records and enumerations that have a description as the log does.
template <class T>
    requires(boost::describe::has_describe_members<T>::value || boost::describe::has_describe_enumerators<T>::value)
class testing::internal::UniversalPrinter<T> {
public:
    static void Print(const T& value, std::ostream* to) { *to << Quillmere::ToText(value); }
};

/// Prints other enumerations as numbers.
template <class T>
    requires(std::is_enum_v<T> && !boost::describe::has_describe_enumerators<T>::value)
class testing::internal::UniversalPrinter<T> {
public:
    static void Print(T value, std::ostream* to) { *to << static_cast<long long>(value); }
};

/// Prints the fields of other plain values, such as places and colours.
template <class T>
    requires(std::is_class_v<T> && std::is_aggregate_v<T> && std::is_trivially_copyable_v<T> &&
             !boost::describe::has_describe_members<T>::value && !requires(const T& value) { value.begin(); })
class testing::internal::UniversalPrinter<T> {
public:
    static void Print(const T& value, std::ostream* to)
    {
        const char* between = "{ ";
        boost::pfr::for_each_field(value, [&](const auto& field) {
            *to << std::exchange(between, ", ");
            UniversalPrint(field, to);
        });
        *to << " }";
    }
};
