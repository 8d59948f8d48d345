using System.Collections.Generic;
using Engine;

/// <summary>Shows or hides renderers depending on an option.</summary>
public sealed class RendererActiveOnConfigValue : Component
{
    public string configName = "";

    /// <summary>The object with the renderers. Defaults to the component's own.</summary>
    public SceneObject? target;

    /// <summary>Whether to show the renderers while the option is off.</summary>
    public bool reverse;

    public bool useChildren;

    private List<Renderer>? renderers;

    public void Activate(bool state)
    {
        if (renderers is null)
        {
            renderers = [];
            var holder = target.OrNull() ?? Object;
            if (useChildren) holder.GetAllInChildren(renderers);
            else holder.GetAll(renderers);
        }

        foreach (var renderer in renderers)
            if (renderer.Exists()) renderer.Enabled = state;
    }

    public void HandleValueChanged(bool value) => Activate(value != reverse);

    protected override void OnStart()
    {
        if (SaveManager.Configuration.GetConfig<bool>(configName) is not { } option)
        {
            Activate(false);
            return;
        }

        option.OnValueChanged += HandleValueChanged;
        HandleValueChanged(option);
    }
}
