using System;

/// <summary>Duration of an animator transition. Identical to the core's class of the same name.</summary>
[Serializable]
public sealed class AnimatorTransition : QuenbyCore.Identifiable.AnimatorTransition;
