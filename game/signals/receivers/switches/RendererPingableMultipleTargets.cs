using Engine;

/// <summary>Shows or hides several objects and their shadows. The initial state is applied immediately.</summary>
public sealed class RendererPingableMultipleTargets : SwitchPingable
{
    public Renderer[] targets = [];
    public bool searchChildren;

    /// <summary>Unused, but existing levels contain it. Shadows always follow their objects.</summary>
    public bool includeBlobShadows = true;

    private readonly RendererSwitch looks = new();

    public void SetRenderersEnabled(bool enabled) => Switch(enabled);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (targets.Length == 0 && Get<Renderer>() is { } own) targets = [own];
        foreach (var target in targets)
        {
            if (searchChildren)
            {
                target.GetAllInChildren(looks.Renderers, includeInactive: true);
                target.GetAllInChildren(looks.Shadows, includeInactive: true);
            }
            else
            {
                looks.Renderers.Add(target);
                if (target.GetInChildren<BlobShadowCreator>(includeInactive: true) is { } creator) looks.Shadows.Add(creator);
            }
        }

        foreach (var renderer in looks.Renderers) renderer.Enabled = active;
    }

    // The state is applied again at the start, because the shadows come from the pool, which isn't available when the component is created.
    protected override void OnStart()
    {
        base.OnStart();
        Apply(active);
    }

    protected override void Apply(bool on) => looks.Apply(on);
}
