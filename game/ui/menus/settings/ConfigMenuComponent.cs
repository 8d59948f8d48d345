using QuenbyCore.Persistence;

/// <summary>An item that changes an option: at once for the game, and for good when the player keeps his changes.</summary>
public abstract class ConfigMenuComponent : MenuComponent
{
    /// <summary>The option's name, in any case.</summary>
    public string configName = "";

    /// <summary>1 while the item holds a change that has not been kept.</summary>
    public TInterpolator? dirtyImageInterpolator;

    private IValueStore? config;

    /// <summary>Nothing when there is no such option.</summary>
    public IValueStore? Config => config ??= SaveManager.Configuration.GetConfig(configName);

    /// <summary>Whether the value is another than the one that was kept last.</summary>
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

    /// <summary>The player still has to keep them.</summary>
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
