/*
 * Turns a member name into a typed delegate and reuses that delegate on later calls. The extension
 * methods derive the type to search from the target, fill unused slots with Empty and call
 * GetRawDelegate. That method tries the Shortcut table, then DelegateCache, first with the kind of
 * access in the key and then without it. If all of these miss, CreateRawDelegate searches the type
 * by reflection, and the new accessor is stored in the cache for later calls.
 */
using System;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>Reads, writes and calls members by name. If the target is a Type object, its static members are accessed.</summary>
public static partial class ReflectionUtility
{
    /// <summary>
    /// FlattenHierarchy adds public and protected static members of base classes. Private members
    /// of a base class are still not found through a derived type.
    /// </summary>
    private const BindingFlags Everything =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.FlattenHierarchy;

    /// <summary>The runtime type of Type objects; comparing with it is faster than a cast.</summary>
    private static readonly Type TypeOfTypes = typeof(object).GetType();

    public static TReturn? GetValue<TReturn>(this object target, string name) =>
        GetRawDelegate<TReturn, Empty, Empty, Empty, Empty>(name, GetDeclaringType(target), MemberType.Getter)(target, default, default,
            default, default);

    /// <summary>
    /// TReturn is Empty because a property setter returns void, and CreateRawDelegate accepts void
    /// only for Empty.
    /// </summary>
    public static void SetValue<TValue>(this object target, string name, TValue? value) =>
        GetRawDelegate<Empty, TValue, Empty, Empty, Empty>(name, GetDeclaringType(target), MemberType.Setter)(target, value, default,
            default, default);

    /// <summary>Calls a method without parameters and return value.</summary>
    public static void InvokeVoid(this object target, string methodName) =>
        InvokeInternal<Empty, Empty, Empty, Empty, Empty>(GetDeclaringType(target), methodName, target);

    internal static TReturn? InvokeInternal<TReturn, TParam1, TParam2, TParam3, TParam4>(
        Type declaringType, string name, object? instance, TParam1? param1 = default, TParam2? param2 = default, TParam3? param3 = default,
        TParam4? param4 = default) =>
        GetRawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>(name, declaringType, MemberType.Method)(instance, param1, param2,
            param3, param4);

    private static Type GetDeclaringType(object instance)
    {
        if (instance is null) throw new ArgumentException("Instance is null. Cannot infer type!");
        var type = instance.GetType();
        // A Type target stands for the type it describes: typeof(string) leads to a search in
        // string, not in the runtime's own Type class.
        return type == TypeOfTypes ? (Type)instance : type;
    }

    private static RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4> GetRawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>(
        string name, Type declaringType, MemberType memberType)
    {
        ref var shortcut = ref Shortcut<RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>>.For(name, declaringType);
        // Different members can share a place, so the entry counts only if name, type and kind all
        // match.
        if (shortcut is { } known && known.Name == name && known.DeclaringType == declaringType && known.MemberType == memberType)
            return known.Accessor;

        var shape = typeof(RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>);
        var key = new MethodKey(name, declaringType, shape, memberType);
        if (!DelegateCache.CachedDelegates.TryGetValue(key, out var accessor)
            && !DelegateCache.CachedDelegates.TryGetValue(new MethodKey(name, declaringType, shape), out accessor))
        {
            // A miss throws before anything is stored, so each further request for a missing
            // member searches again.
            accessor = CreateRawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>(name, declaringType, memberType)
                ?? throw new MissingMemberException($"Failed to find member {name} in {declaringType.Name}");
            DelegateCache.CachedDelegates.Add(key, accessor);
        }

        // The cast relies on the delegate type being part of both keys.
        var typed = (RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>)accessor;
        // An occupied place keeps its first entry; a colliding member is served from the
        // dictionary on each call.
        shortcut ??= new(name, declaringType, memberType, typed);
        return typed;
    }

    private static RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>? CreateRawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>(
        string name, Type declaringType, MemberType memberType)
    {
        var method = memberType == MemberType.Method
            ? GetMethodInfo(declaringType, name, [typeof(TParam1), typeof(TParam2), typeof(TParam3), typeof(TParam4)])
            : GetPropertyMethodInfo(declaringType, name, memberType);
        // Property accessors are ordinary methods here, hence the fixed kind. A method returning
        // int doesn't fit a TReturn of Empty, so InvokeVoid can't call it.
        if (method is not null
            && (method.ReturnType == typeof(void) ? typeof(TReturn) == typeof(Empty) : method.ReturnType.IsCastableTo(typeof(TReturn))))
            return AccessorBuilder<TReturn, TParam1, TParam2, TParam3, TParam4>.Create(method, MemberType.Method);
        // Reached also when a property lacks the requested accessor or its type doesn't fit.
        return declaringType.GetField(name, Everything) is { } field
            ? AccessorBuilder<TReturn, TParam1, TParam2, TParam3, TParam4>.Create(field, memberType)
            : null;
    }

    private static MethodInfo? GetPropertyMethodInfo(Type declaringType, string name, MemberType propertyType)
    {
        var property = declaringType.GetProperty(name, Everything);
        return propertyType == MemberType.Getter ? property?.GetGetMethod(true) : property?.GetSetMethod(true);
    }

    private static MethodInfo? GetMethodInfo(Type declaringType, string name, Type[] slots)
    {
        // Slots of int, string, Empty, Empty become int, string, so only methods with exactly two
        // parameters can match.
        var arguments = Array.FindAll(slots, static slot => slot != typeof(Empty));
        foreach (var method in declaringType.GetMethods(Everything))
        {
            if (method.Name != name || method.ContainsGenericParameters) continue;
            var parameters = method.GetParameters();
            if (parameters.Length != arguments.Length) continue;
            var fits = true;
            // A string parameter fits an object slot. An object parameter doesn't fit a string
            // slot here and is left to GetMethod below.
            for (var i = 0; fits && i < parameters.Length; i++) fits = parameters[i].ParameterType.IsCastableTo(arguments[i]);
            if (fits) return method;
        }

        return declaringType.GetMethod(name, Everything, null, arguments, null);
    }

    /// <summary>A lookup table for the accessors of one delegate type, faster than a dictionary. Entries are never replaced.</summary>
    private static class Shortcut<TAccessor>
    {
        /// <summary>
        /// The index is cast to a byte, so it always lies within the 256 places. "Head" and "Hand"
        /// of one type collide, because only length and first character count: 4 * 31 + 72 * 7 =
        /// 628 for both, before the type's part is added.
        /// </summary>
        private static readonly Entry?[] Places = new Entry?[256];

        // An empty name needs no special case, because GetPinnableReference then returns the string's terminating null character.
        public static ref Entry? For(string name, Type declaringType) =>
            ref Places[(byte)(name.Length * 31 + name.GetPinnableReference() * 7 + (declaringType.TypeHandle.Value >> 4))];

        /// <summary>
        /// Immutable and a reference type, so one write fills a place and its values always belong
        /// together.
        /// </summary>
        public sealed record Entry(string Name, Type DeclaringType, MemberType MemberType, TAccessor Accessor);
    }
}
