using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A colour that authored data reaches.</summary>
[Serializable]
public sealed class InvokeColorPropertyTarget : InvokePropertyTarget<Color>;
