namespace Engine;

/// <summary>Draws an effect of the post-processing chain. Effects derive from <see cref="PostRenderer{T}"/>.</summary>
public abstract class PostRenderer
{
    /// <summary>Called once before the first frame.</summary>
    protected internal virtual void OnInitialize()
    {
    }

    /// <summary>Draws from the context's source to its destination. If nothing is drawn, the image stays unchanged.</summary>
    protected internal abstract void Render(PostContext context);

    /// <summary>
    /// Lets the colour lookup effect apply this effect's tint, because it writes every pixel anyway (see
    /// <see cref="PostContext.LeaveTint"/>). Returns false if this effect must be drawn separately.
    /// </summary>
    protected internal virtual bool LeavesToLookup(PostContext context) => false;

    /// <summary>Called when the camera's post layer is destroyed.</summary>
    protected internal virtual void OnRelease()
    {
    }

    internal abstract void Take(PostEffect settings);
}
