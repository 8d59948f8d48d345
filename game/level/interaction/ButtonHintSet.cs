using System;

/// <summary>The words of a prompt.</summary>
[Serializable]
public sealed class ButtonHintSet
{
    /// <summary>What the thing is.</summary>
    public Localization LOCALIZATION_title = LocalizationID.EMPTY;

    /// <summary>The same in old levels.</summary>
    public LocalizationID title = LocalizationID.EMPTY;

    /// <summary>What using it is called.</summary>
    public Localization LOCALIZATION_useTitle = LocalizationID.ACTION_USE;

    public LocalizationID useTitle = LocalizationID.ACTION_USE;
    public bool hideItemUseHint;
    public bool hideInteractUseHint;
}
