/*
 * Collects the renderers, and optionally the shadows and projectors, once in OnCreated, and sets
 * them to the state kept by SwitchPingable. Pings and SetRenderersEnabled reach Apply through
 * Switch. Components added after OnCreated aren't in the lists and stay unaffected.
 */
using System.Collections.Generic;
using Engine;

/// <summary>Shows or hides an object and its shadows. The initial state is applied when the level has been loaded.</summary>
public sealed class RendererPingable : SwitchPingable
{
    public bool searchChildren;
    public bool includeBlobShadows = true;
    public bool includeProjectors;

    private readonly RendererSwitch looks = new();
    private readonly List<Projector> projectors = [];

    public void SetRenderersEnabled(bool enabled) => Switch(enabled);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (searchChildren) GetAllInChildren(looks.Renderers, includeInactive: true);
        else GetAll(looks.Renderers);
        // Shadows are searched for in the children even if searchChildren is off, which limits
        // only renderers and projectors.
        if (includeBlobShadows) GetAllInChildren(looks.Shadows, includeInactive: true);
        if (!includeProjectors) return;
        if (searchChildren) GetAllInChildren(projectors, includeInactive: true);
        else GetAll(projectors);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Uses the value that active has after loading, so a restored state isn't replaced by the
        // initial one.
        SaveManager.OnPostLoad += ShowState;
    }

    protected override void Apply(bool on)
    {
        looks.Apply(on);
        foreach (var projector in projectors)
            if (projector.Exists()) projector.Enabled = on;
    }

    private void ShowState() => Apply(active);
}
