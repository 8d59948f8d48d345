using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>An object of the scene that authored data reaches.</summary>
[Serializable]
public sealed class InvokeSceneObjectPropertyTarget : InvokePropertyTarget<SceneObject>;
