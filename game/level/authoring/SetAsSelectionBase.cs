using Engine;

/// <summary>Marks the whole of a thing that has many parts: maker's tools name and pick this one for all of them.</summary>
public sealed class SetAsSelectionBase : Component
{
    /// <summary>What a maker means by an object: the outermost marked thing to which it belongs, or itself.</summary>
    public static SceneObject Of(SceneObject part)
    {
        var whole = part;
        for (var at = part.Transform; at is not null; at = at.Parent)
            if (at.Get<SetAsSelectionBase>() is not null) whole = at.Object;
        return whole;
    }
}
