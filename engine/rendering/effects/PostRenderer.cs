namespace Engine;

/// <summary>Draws one effect of the post chain. Derive from the form with the settings' type.</summary>
public abstract class PostRenderer
{
    /// <summary>Once, before the first picture.</summary>
    protected internal virtual void OnInitialize()
    {
    }

    /// <summary>Draws from the context's source to its destination; drawing nothing leaves the picture as it is.</summary>
    protected internal abstract void Render(PostContext context);

    /// <summary>Leaves to the colour table, which writes every pixel anyway, what would be laid over the picture right after it
    /// (<see cref="PostContext.LeaveTint"/>). False when the effect has to draw that itself.</summary>
    protected internal virtual bool LeavesToLookup(PostContext context) => false;

    /// <summary>When the camera's layer goes.</summary>
    protected internal virtual void OnRelease()
    {
    }

    internal abstract void Take(PostEffect settings);
}
