using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A flat vector that authored data reaches.</summary>
[Serializable]
public sealed class InvokeVector2PropertyTarget : InvokePropertyTarget<Vector2>;
