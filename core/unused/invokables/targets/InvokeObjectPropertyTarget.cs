using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Any object or asset that authored data reaches.</summary>
[Serializable]
public sealed class InvokeObjectPropertyTarget : InvokePropertyTarget<EngineObject>;
