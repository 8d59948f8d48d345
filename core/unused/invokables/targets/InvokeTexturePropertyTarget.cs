/*
 * Fixes the generic target to Texture and inherits its checks.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeTexturePropertyTarget : InvokePropertyTarget<Texture>;
