using Engine;

/// <summary>Shows a fixed text in the player's language.</summary>
public sealed class StaticTextLocalizer : Component
{
    public Localization LOCALIZATION_localization;
    public TextElement text = null!;

    public void SetLocalization(string id) => text.Text = LocalizationManager.Get(id);

    public void Show(Localization localization)
    {
        if ((string)localization == LOCALIZATION_localization) return;
        LOCALIZATION_localization = localization;
        Refresh();
    }

    protected override void OnReset() => text ??= Get<TextElement>()!;

    protected override void OnStart()
    {
        LocalizationManager.OnLanguageChanged += Refresh;
        Refresh();
    }

    private void Refresh() => SetLocalization(LOCALIZATION_localization);
}
