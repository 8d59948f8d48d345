using System;
using QuenbyCore.Rendering;

namespace QuenbyCore.Utility;

/// <summary>Refers to a property that holds a material whose changes are saved.</summary>
[Serializable]
public sealed class InvokeIMaterialPropertyTarget : InvokePropertyTarget<IMaterial>;
