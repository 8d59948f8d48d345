using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>
/// Finds the precompiled accessors of members in the given assemblies. They are created by methods marked with
/// <see cref="DelegateLinkerAttribute"/>.
/// </summary>
public sealed class DelegateFinder(Assembly[] assemblies)
{
    private readonly IEnumerable<MethodInfo> _cachedMethods =
        assemblies.SelectMany(assembly => assembly.GetMethodsWithAttribute<DelegateLinkerAttribute>());

    public IEnumerable<(MethodKey Key, Delegate Accessor)> GetDelegates() => _cachedMethods.Select(GetDelegate);

    public static (MethodKey Key, Delegate Accessor) GetDelegate(MethodInfo mInfo)
    {
        var link = mInfo.GetCustomAttribute<DelegateLinkerAttribute>(false)
            ?? throw new ArgumentException("The MethodInfo does not have the expected Attribute");
        return (new MethodKey(link.MethodName, link.DeclaringType, link.RawDelegateType), mInfo.CreateDelegate(link.RawDelegateType));
    }
}
