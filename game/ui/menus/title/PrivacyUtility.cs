using Engine;

/// <summary>Opens the page that tells what becomes of the player's data.</summary>
public sealed class PrivacyUtility : Component
{
    public MenuComponent button = null!;

    /// <summary>Known beforehand; otherwise somebody finds it out and answers with one of the two operations below.</summary>
    public string url = "";

    private bool urlOpened;

    /// <summary>The item was clicked: it rests until the address is there.</summary>
    public void OpenDataPrivacyUrl()
    {
        button.IsInteractable = false;
        if (url.Length > 0) OpenUrl(url);
    }

    public void OpenUrl(string address)
    {
        button.IsInteractable = true;
        // One page is enough, however often it was clicked.
        if (!urlOpened) urlOpened = Addresses.Open(address);
    }

    public void OnFailure(string reason)
    {
        button.IsInteractable = true;
        this.Warning("Failed to get data privacy url: {0}", reason);
    }

    protected override void OnReset() => button ??= Get<MenuComponent>()!;

    protected override void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus) urlOpened = false;
    }
}
