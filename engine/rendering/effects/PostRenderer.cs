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

    /// <summary>When the camera's layer goes.</summary>
    protected internal virtual void OnRelease()
    {
    }

    internal abstract void Take(PostEffect settings);
}
