using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A rotation that authored data reaches.</summary>
[Serializable]
public sealed class InvokeQuaternionPropertyTarget : InvokePropertyTarget<Quaternion>;
