using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A texture that authored data reaches.</summary>
[Serializable]
public sealed class InvokeTexturePropertyTarget : InvokePropertyTarget<Texture>;
