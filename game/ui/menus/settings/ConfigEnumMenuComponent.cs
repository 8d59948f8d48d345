using System;
using System.Globalization;
using Engine;

/// <summary>A menu item that steps through the values of an option.</summary>
public sealed class ConfigEnumMenuComponent : SteppedMenuComponent
{
    /// <summary>The displayed names, in the order of the option's values.</summary>
    public Localization[] LOCALIZATION_options = [];

    public int GetSelected()
    {
        if (Config?.GetValueAsObject() is not Enum value) return 0;
        var selected = Convert.ToInt32(value, CultureInfo.InvariantCulture);
        return selected < LOCALIZATION_options.Length ? selected : 0;
    }

    /// <summary>Sets the option. Returns false if it doesn't accept the value.</summary>
    public bool SetSelected(int selected) =>
        Config is { } config && config.GetTypeOfValue().IsEnum && config.SetValueAsObject(Enum.ToObject(config.GetTypeOfValue(), selected));

    public override void Advance(bool right)
    {
        Sound(right);
        var count = LOCALIZATION_options.Length;
        if (count == 0) return;
        SetSelected((GetSelected() + (right ? 1 : count - 1)) % count);
        UpdateVisuals(false);
    }

    public override void OnActivate()
    {
        base.OnActivate();
        UpdateVisuals(false);
    }

    public override void UpdateVisuals(bool instant)
    {
        base.UpdateVisuals(instant);
        if (selectionText.Exists() && LOCALIZATION_options.Length > 0)
            selectionText.Text = LocalizationManager.Get(LOCALIZATION_options[GetSelected()]);
    }
}
