using System;

namespace QuenbyCore.Utility;

/// <summary>Refers to a float property of an object.</summary>
[Serializable]
public sealed class InvokeFloatPropertyTarget : InvokePropertyTarget<float>;
