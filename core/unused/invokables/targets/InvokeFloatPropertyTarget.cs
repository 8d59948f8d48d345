/*
 * Fixes the generic target to float, for fields and expression members.
 */
using System;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeFloatPropertyTarget : InvokePropertyTarget<float>;
