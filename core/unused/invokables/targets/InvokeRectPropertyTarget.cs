using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A rectangle that authored data reaches.</summary>
[Serializable]
public sealed class InvokeRectPropertyTarget : InvokePropertyTarget<Rect>;
