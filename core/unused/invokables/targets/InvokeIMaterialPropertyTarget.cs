using System;
using QuenbyCore.Rendering;

namespace QuenbyCore.Utility;

/// <summary>A saved material that authored data reaches.</summary>
[Serializable]
public sealed class InvokeIMaterialPropertyTarget : InvokePropertyTarget<IMaterial>;
