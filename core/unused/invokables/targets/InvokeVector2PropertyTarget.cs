using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a two-dimensional vector property of an object.</summary>
[Serializable]
public sealed class InvokeVector2PropertyTarget : InvokePropertyTarget<Vector2>;
