/*
 * Fixes the generic target to bool, for fields and expression members.
 */
using System;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeBoolPropertyTarget : InvokePropertyTarget<bool>;
