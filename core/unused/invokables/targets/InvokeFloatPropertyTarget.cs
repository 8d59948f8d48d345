using System;

namespace QuenbyCore.Utility;

/// <summary>A number that authored data reaches.</summary>
[Serializable]
public sealed class InvokeFloatPropertyTarget : InvokePropertyTarget<float>;
