/*
 * Fixes the generic target to string and inherits its checks.
 */
using System;

namespace QuenbyCore.Utility;

[Serializable]
public sealed class InvokeStringPropertyTarget : InvokePropertyTarget<string>;
