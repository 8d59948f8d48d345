using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a rotation property of an object.</summary>
[Serializable]
public sealed class InvokeQuaternionPropertyTarget : InvokePropertyTarget<Quaternion>;
