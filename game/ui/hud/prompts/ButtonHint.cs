using Engine;

/// <summary>Says what the buttons would do now.</summary>
public sealed class ButtonHint : Component
{
    /// <summary>The titles are ids of texts.</summary>
    /// <param name="force">Without fading.</param>
    public void SetHint(ButtonHintType hint, string interactTitle, string useItemTitle, string useTitle, bool force)
    {
    }
}
