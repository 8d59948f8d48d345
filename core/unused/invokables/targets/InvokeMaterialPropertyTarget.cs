using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a material property of an object.</summary>
[Serializable]
public sealed class InvokeMaterialPropertyTarget : InvokePropertyTarget<Material>;
