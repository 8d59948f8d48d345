using System;
using Engine;

namespace QuenbyCore.Utility;

public static class DelegateExtensions
{
    public static bool IsStatic(this Delegate callback) => callback.Method.IsStatic;

    /// <summary>Returns false if the delegate's target has been destroyed.</summary>
    public static bool HasValidTarget(this Delegate callback) => callback.Target is not EngineObject { IsDestroyed: true };
}
