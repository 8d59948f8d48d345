using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a rectangle property of an object.</summary>
[Serializable]
public sealed class InvokeRectPropertyTarget : InvokePropertyTarget<Rect>;
