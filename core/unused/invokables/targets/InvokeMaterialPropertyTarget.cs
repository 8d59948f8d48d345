using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A material that authored data reaches.</summary>
[Serializable]
public sealed class InvokeMaterialPropertyTarget : InvokePropertyTarget<Material>;
