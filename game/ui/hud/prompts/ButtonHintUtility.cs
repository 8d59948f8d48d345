using System.Collections.Generic;
using Engine;

/// <summary>Finds the signs of buttons and keys. They come from the pool.</summary>
public static partial class ButtonHintUtility
{
    /// <summary>The sign for whatever the player uses now.</summary>
    public static SceneObject? GetButtonHint(Engine.InputAction action) => null;

    /// <summary>One sign for each binding of that kind.</summary>
    public static List<SceneObject?> GetButtonHints(Engine.InputAction action, BindingSourceType source, PlaceHolderStrategy strategy) =>
        [];
}
