/*
 * Links a configuration option to the state of an object, its components and other receivers.
 * OnStart finds the option by name, applies its current value and subscribes to changes.
 * HandleValueChanged translates the value into on or off through two lists, and Activate carries
 * it out and sends the signals. The last state is kept for Propagate and for saving.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;
using QuenbyCore.State;

/// <summary>Activates and deactivates objects depending on an option, even before the player saves the change.</summary>
public sealed class ActiveOnConfigValue : ErrorLessStateBehaviour, IActivationNode
{
    public string configName = "";
    public string[] activeValues = ["true"];
    public string[] inactiveValues = ["false"];

    /// <summary>If not set, the component's own object is used.</summary>
    public SceneObject? target;

    public bool controlComponents;
    public bool controlSceneObject;

    /// <summary>Whether to send signals for the initial value, not only for changes.</summary>
    public bool pingInitialValue;

    public BehaviourTriggerCollection onActivateBehaviours = new("On Activate");
    public BehaviourTriggerCollection onDeactivateBehaviours = new("On Deactivate");
    public WiredCalls onActivate = new();
    public WiredCalls onDeactivate = new();

    private IValueStore? config;
    /// <summary>
    /// Counts the calls of Activate, so that the first one can be treated as the initial value.
    /// </summary>
    private int valueChanges;
    private bool activated;

    public IEnumerable<IActivationNode> Receivers => [.. onActivateBehaviours.Receivers, .. onDeactivateBehaviours.Receivers];
    public Vector3 Position => Transform.Position;

    private SceneObject Target => target.OrNull() ?? Object;

    public void Activate(bool state)
    {
        activated = state;
        if (controlComponents)
            foreach (var component in Target.Components)
                if (component.GetType().Assembly != typeof(Component).Assembly) component.Enabled = state;
        if (controlSceneObject) Target.SetActive(state);
        // The first call changes the objects but sends no signals unless pingInitialValue is set.
        // The counter increases in both cases.
        if (valueChanges++ == 0 && !pingInitialValue) return;
        (state ? onActivate : onDeactivate).Invoke();
        // Both collections are called each time, with opposite states, whereas only one of the two
        // WiredCalls above runs. The state isn't compared with the previous one, so a repeated
        // value sends the signals again.
        onActivateBehaviours.Invoke(this, state, 0f);
        onDeactivateBehaviours.Invoke(this, !state, 0f);
    }

    public void HandleValueChanged()
    {
        // The option can't be null here, because OnStart calls and subscribes this method only
        // after finding it.
        var value = config!.GetValueAsString();
        if (Contains(activeValues, value)) Activate(true);
        else if (Contains(inactiveValues, value)) Activate(false);
    }

    public void Propagate()
    {
        onActivateBehaviours.Propagate(this, activated, 0f);
        onDeactivateBehaviours.Propagate(this, !activated, 0f);
    }

    public override void GetState(IWriter writer) => writer.Write(activated);
    public override void SetState(IReader reader) => activated = reader.ReadBoolean();

    protected override void OnStart()
    {
        base.OnStart();
        config = SaveManager.Configuration.GetConfig(configName);
        // An unknown option counts as inactive. The component then neither listens for changes nor
        // registers as a sender.
        if (config is null)
        {
            this.Warning("Cannot find config {0}", configName);
            Activate(false);
            return;
        }

        HandleValueChanged();
        config.OnValueChangedOrSaved += HandleValueChanged;
        ActivatableManager.RegisterSender(this);
    }

    /// <summary>
    /// Ignores case, so an option that gives "True" matches the default "true". An empty list
    /// matches nothing.
    /// </summary>
    private static bool Contains(string[] values, string value) =>
        Array.Exists(values, known => known.Equals(value, StringComparison.OrdinalIgnoreCase));
}
