using System;

namespace QuenbyCore.Utility;

/// <summary>Refers to a text property of an object.</summary>
[Serializable]
public sealed class InvokeStringPropertyTarget : InvokePropertyTarget<string>;
