using System;

/// <summary>The game's own name for how long a transition lasts.</summary>
[Serializable]
public sealed class AnimatorTransition : QuenbyCore.Identifiable.AnimatorTransition;
