using System;

namespace QuenbyCore.Utility;

/// <summary>A text that authored data reaches.</summary>
[Serializable]
public sealed class InvokeStringPropertyTarget : InvokePropertyTarget<string>;
