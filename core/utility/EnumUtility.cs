using System;
using System.Globalization;
using Engine;

namespace QuenbyCore.Utility;

public static class EnumUtility
{
    /// <summary>Returns whether the value is a named constant of its enum. Combinations of flags usually aren't.</summary>
    public static bool IsValid<T>(T value) where T : struct => IsEnum<T>() && Enum.IsDefined(typeof(T), value);

    /// <summary>Returns the value itself if it is a named constant, otherwise the constant with the nearest number.</summary>
    public static T GetNearestValid<T>(T value) where T : struct
    {
        if (!IsEnum<T>()) return default;
        if (Enum.IsDefined(typeof(T), value)) return value;
        var number = ToNumber(value);
        var nearest = default(T);
        long difference = int.MaxValue;
        foreach (var named in (T[])Enum.GetValues(typeof(T)))
        {
            var other = Math.Abs(ToNumber(named) - number);
            if (other >= difference) continue;
            nearest = named;
            difference = other;
        }

        return nearest;
    }

    /// <summary>Parses names, comma-separated names and numbers; ignores case.</summary>
    public static bool TryParse<T>(string? text, out T value) where T : struct => Enum.TryParse(text, true, out value);

    private static long ToNumber<T>(T value) where T : struct => Convert.ToInt64(value, CultureInfo.InvariantCulture);

    private static bool IsEnum<T>()
    {
        if (typeof(T).IsEnum) return true;
        EngineLog.Error($"{typeof(T).Name} is not of type Enum.");
        return false;
    }
}
