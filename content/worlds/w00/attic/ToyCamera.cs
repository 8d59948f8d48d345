using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Turns the toy camera towards the hero, and takes a photograph of him when he stands still in front of it.</summary>
public sealed class ToyCamera : Component
{
    private const float Far = 4.2f, Patience = 0.8f, Rest = 9f, Shown = 5f, Rises = 0.5f;

    public Camera eye = null!;
    public OnPostRenderEvent shutter = null!;
    public ControlledAudioSource click = null!;

    /// <summary>The print, which appears above the camera when the photograph has been taken.</summary>
    public Renderer print = null!;

    public Transform flash = null!;

    private float still;
    private float since = Rest;

    protected override void OnCreated()
    {
        eye.Target = new RenderTexture(256, 192);
        shutter.PostRender += Develop;
    }

    protected override void OnDestroyed() => eye.Target?.Destroy();

    protected override void OnFrame()
    {
        since += Time.Delta;
        var share = Math.Clamp(since / Rises, 0f, 1f) * Math.Clamp((Shown - since) / Rises, 0f, 1f);
        print.Transform.LocalScale = Vector3.One * MathF.Max(share, 0.001f);
        flash.LocalScale = Vector3.One * MathF.Max(1f - since * 5f, 0.001f);
        var way = PlayerManager.Position - Transform.Position;
        if (!PlayerManager.PlayerExists || way.Length > Far) return;
        Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(way with { y = 0f }), 120f * Time.Delta);
        still = PlayerManager.IsIdle && since > Rest ? still + Time.Delta : 0f;
        if (still > Patience) eye.Enabled = true;
    }

    /// <summary>Called after the camera has rendered, to disable it: one frame is enough for a photograph.</summary>
    private void Develop()
    {
        eye.Enabled = false;
        print.Material!.MainTexture = eye.Target;
        (since, still) = (0f, 0f);
        click.Play();
    }
}
