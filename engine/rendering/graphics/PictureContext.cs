namespace Engine;

/// <summary>The picture that is being made: where it goes, who looks, and what shaders know of it. Another one may be
/// asked for in the middle of it.</summary>
internal struct PictureContext
{
    private FrameValues values;
    private bool hasBegun;

    public readonly Matrix4x4 ViewProjection => values.ViewProjection;

    public RenderTexture? Target;

    /// <summary>Nobody while the interface is drawn.</summary>
    public Camera? Camera;

    /// <summary>True for the interface, which lies on top of everything.</summary>
    public bool IgnoresDepth;

    /// <summary>Draws into the target from now on, with these values for all shaders.</summary>
    public void Begin(in FrameValues shown)
    {
        (values, hasBegun) = (shown, true);
        values.Upload();
        Target!.BindAsTarget();
    }

    /// <summary>Goes on where it was before another picture was made.</summary>
    public readonly void Resume()
    {
        if (!hasBegun || Target is not { IsDestroyed: false }) return;
        values.Upload();
        Target.BindAsTarget();
    }
}
