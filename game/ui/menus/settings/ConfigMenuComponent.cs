using QuenbyCore.Persistence;

/// <summary>A menu item that changes an option. A change takes effect immediately, but is saved only when the player confirms it.</summary>
public abstract class ConfigMenuComponent : MenuComponent
{
    /// <summary>The name of the option, ignoring case.</summary>
    public string configName = "";

    /// <summary>Tween that shows (1) or hides (0) the mark for an unsaved change of the option.</summary>
    public TInterpolator? dirtyImageInterpolator;

    private IValueStore? config;

    /// <summary>The option, or null if it doesn't exist.</summary>
    public IValueStore? Config => config ??= SaveManager.Configuration.GetConfig(configName);

    /// <summary>Whether the value differs from the saved one.</summary>
    public virtual bool Dirty => Config?.DiffersFromSavedValue == true;

    public virtual bool DiffersFromDefaults => Config?.DiffersFromDefaultValue == true;

    public virtual void UpdateVisuals(bool instant)
    {
        if (dirtyImageInterpolator is { IsDestroyed: false } mark) mark.SetTarget(Dirty ? 1f : 0f);
    }

    public virtual void ApplyConfig()
    {
        if (Dirty) Config!.Save();
        UpdateVisuals(false);
    }

    /// <summary>Resets the option to its default value. The player must still save this.</summary>
    public virtual void RevertToDefaults()
    {
        Config?.ResetToDefaultValue(save: false);
        UpdateVisuals(false);
    }

    public virtual void RevertToNonDirty()
    {
        Config?.ResetToSavedValue();
        UpdateVisuals(false);
    }

    public override void HandleLanguageChanged()
    {
        base.HandleLanguageChanged();
        UpdateVisuals(true);
    }
}
