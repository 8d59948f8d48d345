namespace Engine;

/// <summary>The state of an image being drawn: target, camera and shader values. Drawing can be interrupted for another image.</summary>
internal struct PictureContext
{
    private FrameValues values;
    private bool hasBegun;

    public readonly Matrix4x4 ViewProjection => values.ViewProjection;

    public RenderTexture? Target;

    /// <summary>Null while the interface is drawn.</summary>
    public Camera? Camera;

    /// <summary>True for the interface, which is drawn on top of everything.</summary>
    public bool IgnoresDepth;

    /// <summary>Starts drawing into the target, with the given values for all shaders.</summary>
    public void Begin(in FrameValues shown)
    {
        (values, hasBegun) = (shown, true);
        values.Upload();
        Target!.BindAsTarget();
    }

    /// <summary>Continues drawing into this target after another image has been drawn in between.</summary>
    public readonly void Resume()
    {
        if (!hasBegun || Target is not { IsDestroyed: false }) return;
        values.Upload();
        Target.BindAsTarget();
    }
}
