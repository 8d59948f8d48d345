using System;

/// <summary>The texts of a prompt.</summary>
[Serializable]
public sealed class ButtonHintSet
{
    /// <summary>Name of the object that the prompt belongs to.</summary>
    public Localization LOCALIZATION_title = LocalizationID.EMPTY;

    /// <summary>Name of the object that the prompt belongs to, in the format of old levels.</summary>
    public LocalizationID title = LocalizationID.EMPTY;

    /// <summary>Name of the action, for example "Use".</summary>
    public Localization LOCALIZATION_useTitle = LocalizationID.ACTION_USE;

    public LocalizationID useTitle = LocalizationID.ACTION_USE;
    public bool hideItemUseHint;
    public bool hideInteractUseHint;
}
