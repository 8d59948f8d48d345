using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A vector that authored data reaches.</summary>
[Serializable]
public sealed class InvokeVector3PropertyTarget : InvokePropertyTarget<Vector3>;
