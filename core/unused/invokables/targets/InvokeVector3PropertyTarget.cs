using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a three-dimensional vector property of an object.</summary>
[Serializable]
public sealed class InvokeVector3PropertyTarget : InvokePropertyTarget<Vector3>;
