using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a colour property of an object.</summary>
[Serializable]
public sealed class InvokeColorPropertyTarget : InvokePropertyTarget<Color>;
