/*
 * Fixes the generic target to int, for fields and expression members.
 */
using System;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeIntPropertyTarget : InvokePropertyTarget<int>;
