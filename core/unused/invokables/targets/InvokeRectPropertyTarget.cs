/*
 * Fixes the generic target to Rect and inherits its checks.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeRectPropertyTarget : InvokePropertyTarget<Rect>;
