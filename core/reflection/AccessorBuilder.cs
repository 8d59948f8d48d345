using System;
using System.Reflection;
using System.Reflection.Emit;

namespace QuenbyCore.Reflection;

/// <summary>
/// Creates the accessor of a member: a compiled delegate if the types match, otherwise one that uses reflection and converts the values.
/// </summary>
internal static class AccessorBuilder<TReturn, TParam1, TParam2, TParam3, TParam4>
{
    private static readonly Type[] Slots = [typeof(TParam1), typeof(TParam2), typeof(TParam3), typeof(TParam4)];
    private static readonly Type[] Signature = [typeof(object), typeof(object), .. Slots];

    public static RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4> Create(MemberInfo member, MemberType memberType) =>
        Compile(member, memberType) ?? Reflect(member, memberType);

    private static RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>? Compile(MemberInfo member, MemberType memberType)
    {
        var field = member as FieldInfo;
        var method = member as MethodInfo;
        var owner = member.DeclaringType!;
        var isStatic = field?.IsStatic ?? method!.IsStatic;
        if (field is not null && (memberType == MemberType.Method || field.IsLiteral
            || (memberType == MemberType.Setter && field.IsInitOnly)))
            return null;

        Type[] taken = method is not null ? Array.ConvertAll(method.GetParameters(), static parameter => parameter.ParameterType)
            : memberType == MemberType.Setter ? [field!.FieldType] : [];
        var given = method?.ReturnType ?? (memberType == MemberType.Getter ? field!.FieldType : typeof(void));
        if (given != typeof(void) && !Fits(given, typeof(TReturn))) return null;

        // The generated method has an additional, unused first parameter for a target object, because delegates that are bound to a target
        // are faster to call.
        var accessor = new DynamicMethod(member.Name, typeof(TReturn), Signature, owner.Module, skipVisibility: true);
        var code = accessor.GetILGenerator();
        if (!isStatic)
        {
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(owner.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, owner);
        }

        var next = 0;
        for (var slot = 0; slot < Slots.Length; slot++)
        {
            if (Slots[slot] == typeof(Empty)) continue;
            if (next == taken.Length || !Fits(Slots[slot], taken[next])) return null;
            code.Emit(OpCodes.Ldarg_S, (byte)(slot + 2));
            if (Slots[slot].IsValueType && !taken[next].IsValueType) code.Emit(OpCodes.Box, Slots[slot]);
            next++;
        }

        if (next != taken.Length) return null;
        if (method is not null) code.Emit(isStatic || owner.IsValueType ? OpCodes.Call : OpCodes.Callvirt, method);
        else if (memberType == MemberType.Getter) code.Emit(isStatic ? OpCodes.Ldsfld : OpCodes.Ldfld, field!);
        else code.Emit(isStatic ? OpCodes.Stsfld : OpCodes.Stfld, field!);

        if (given == typeof(void)) code.Emit(OpCodes.Ldloc, code.DeclareLocal(typeof(TReturn)));
        else if (given.IsValueType && !typeof(TReturn).IsValueType) code.Emit(OpCodes.Box, given);
        code.Emit(OpCodes.Ret);
        return accessor.CreateDelegate<RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4>>(Slots);
    }

    private static bool Fits(Type from, Type to) =>
        from == to || (!from.IsByRef && !from.IsByRefLike && !from.IsPointer && !to.IsValueType && to.IsAssignableFrom(from));

    private static RawDelegate<TReturn, TParam1, TParam2, TParam3, TParam4> Reflect(MemberInfo member, MemberType memberType) =>
        (instance, param1, param2, param3, param4) =>
        {
            object? result = null;
            switch (memberType)
            {
                case MemberType.Getter:
                    result = ((FieldInfo)member).GetValue(instance);
                    break;
                case MemberType.Setter:
                    ((FieldInfo)member).SetValue(instance, param1);
                    break;
                case MemberType.Method:
                    var all = new object?[] { param1, param2, param3, param4 };
                    var count = 0;
                    for (var slot = 0; slot < Slots.Length; slot++)
                        if (Slots[slot] != typeof(Empty)) all[count++] = all[slot];
                    result = ((MethodInfo)member)
                        .Invoke(instance, BindingFlags.DoNotWrapExceptions, null, all.AsSpan(0, count).ToArray(), null);
                    break;
            }

            return result switch
            {
                null => default,
                TReturn typed => typed,
                _ => throw new InvalidCastException(
                    $"{member.Name} returned a {result.GetType().Name}, expected a {typeof(TReturn).Name}."),
            };
        };
}
