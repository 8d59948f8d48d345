/*
 * Fixes the generic target to Vector2, for fields and expression members.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeVector2PropertyTarget : InvokePropertyTarget<Vector2>;
