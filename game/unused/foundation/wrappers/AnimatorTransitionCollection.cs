using System;

/// <summary>Transition durations of an animator layer. Identical to the core's class of the same name.</summary>
[Serializable]
public sealed class AnimatorTransitionCollection : QuenbyCore.Identifiable.AnimatorTransitionCollection;
