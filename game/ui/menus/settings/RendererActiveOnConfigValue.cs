using System.Collections.Generic;
using Engine;

/// <summary>Shows renderers as a switch among the options says.</summary>
public sealed class RendererActiveOnConfigValue : Component
{
    public string configName = "";

    /// <summary>The component's own object unless another is set.</summary>
    public SceneObject? target;

    /// <summary>Shows them while the switch is off.</summary>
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
