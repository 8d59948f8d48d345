using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to a property whose value is a scene object.</summary>
[Serializable]
public sealed class InvokeSceneObjectPropertyTarget : InvokePropertyTarget<SceneObject>;
