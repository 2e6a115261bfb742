#pragma once

#include <initializer_list>
#include <span>
#include <string_view>
#include <type_traits>

namespace Quillmere {
class TypeInfo;
}

/// Checks when compiling which parameters a flow may have: what is only borrowed may be gone after the first wait.
namespace Quillmere::Flows {

template <class T>
consteval bool IsLambda()
{
    return std::string_view(__PRETTY_FUNCTION__).find("[T = (lambda at ") != std::string_view::npos;
}

template <class T>
inline constexpr bool IsView = false;
template <class C, class Traits>
inline constexpr bool IsView<std::basic_string_view<C, Traits>> = true;
template <class T, std::size_t N>
inline constexpr bool IsView<std::span<T, N>> = true;
template <class T>
inline constexpr bool IsView<std::initializer_list<T>> = true;

/// True for types whose objects are never freed: references to them are safe.
template <class T>
inline constexpr bool LivesForever = false;
template <>
inline constexpr bool LivesForever<const TypeInfo> = true;

/// Objects that a flow can keep in memory, such as those of a class that OwnsFlows.
template <class T>
concept Keepable = requires(const T& object) { object.weak_from_this().lock(); };

/// The type of the object that a reference or pointer leads to. void for a parameter that is a value.
template <class P>
using Shown = std::conditional_t<std::is_lvalue_reference_v<P>, std::remove_reference_t<P>,
                                 std::conditional_t<std::is_class_v<std::remove_pointer_t<P>> && std::is_pointer_v<P>,
                                                    std::remove_pointer_t<P>, void>>;

/// Whether the flow keeps the object that this parameter leads to.
template <class P>
consteval bool IsKept()
{
    if constexpr (std::is_class_v<Shown<P>> && !IsLambda<std::remove_cv_t<Shown<P>>>())
        return Keepable<Shown<P>>;
    else
        return false;
}

/// False for a value that may refer to something borrowed, such as a list of pointers.
template <class T>
consteval bool IsSafeValue()
{
    if constexpr (std::is_reference_v<T> || IsView<std::remove_cv_t<T>> || Keepable<T>)
        return false;
    else if constexpr (!std::is_void_v<Shown<T>>)
        return LivesForever<Shown<T>>;
    else if constexpr (requires { typename T::value_type; })
        return IsSafeValue<typename T::value_type>();
    else if constexpr (requires { typename T::second_type; })
        return IsSafeValue<typename T::first_type>() && IsSafeValue<typename T::second_type>();
    else
        return true;
}

template <class P>
consteval bool IsSafeParameter()
{
    if constexpr (!std::is_void_v<Shown<P>>)
        return LivesForever<Shown<P>> || IsKept<P>();
    else
        return IsSafeValue<P>();
}

/// `Type` is the lambda's type when the flow is a lambda, else void. Such a flow gets the lambda as first parameter.
template <class... P>
struct CalledLambda {
    using Type = void;
};
template <class First, class... Rest>
    requires(IsLambda<std::remove_cv_t<First>>())
struct CalledLambda<First&, Rest...> {
    using Type = std::remove_cv_t<First>;
};

template <class... P>
inline constexpr bool AreSafeParameters = true;
template <class First, class... Rest>
inline constexpr bool AreSafeParameters<First, Rest...> =
    (!std::is_void_v<typename CalledLambda<First>::Type> || IsSafeParameter<First>()) &&
    (IsSafeParameter<Rest>() && ...);

} // namespace Quillmere::Flows
