/*
 * Fixes the generic target to Vector3, for fields and expression members.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeVector3PropertyTarget : InvokePropertyTarget<Vector3>;
