using System;

/// <summary>The game's own name for the transitions of one layer.</summary>
[Serializable]
public sealed class AnimatorTransitionCollection : QuenbyCore.Identifiable.AnimatorTransitionCollection;
