using Engine;

/// <summary>Marks the root of an object with many parts. Editing tools select it when a part is picked.</summary>
public sealed class SetAsSelectionBase : Component
{
    /// <summary>Returns the outermost object with this component that contains the part, or the part itself if there is none.</summary>
    public static SceneObject Of(SceneObject part)
    {
        var whole = part;
        for (var at = part.Transform; at is not null; at = at.Parent)
            if (at.Get<SetAsSelectionBase>() is not null) whole = at.Object;
        return whole;
    }
}
