/*
 * Fixes the generic target to Color and inherits its checks.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeColorPropertyTarget : InvokePropertyTarget<Color>;
