using System;

namespace QuenbyCore.Utility;

/// <summary>Refers to a Boolean property of an object.</summary>
[Serializable]
public sealed class InvokeBoolPropertyTarget : InvokePropertyTarget<bool>;
