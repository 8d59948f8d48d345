using System;

namespace QuenbyCore.Utility;

/// <summary>A truth value that authored data reaches.</summary>
[Serializable]
public sealed class InvokeBoolPropertyTarget : InvokePropertyTarget<bool>;
