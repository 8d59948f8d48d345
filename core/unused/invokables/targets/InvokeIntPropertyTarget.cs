using System;

namespace QuenbyCore.Utility;

/// <summary>Refers to an integer property of an object.</summary>
[Serializable]
public sealed class InvokeIntPropertyTarget : InvokePropertyTarget<int>;
