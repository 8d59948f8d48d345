using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a texture property of an object.</summary>
[Serializable]
public sealed class InvokeTexturePropertyTarget : InvokePropertyTarget<Texture>;
