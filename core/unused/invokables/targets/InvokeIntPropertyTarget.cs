using System;

namespace QuenbyCore.Utility;

/// <summary>A whole number that authored data reaches.</summary>
[Serializable]
public sealed class InvokeIntPropertyTarget : InvokePropertyTarget<int>;
