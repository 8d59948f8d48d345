using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a property whose value is an object or asset.</summary>
[Serializable]
public sealed class InvokeObjectPropertyTarget : InvokePropertyTarget<EngineObject>;
