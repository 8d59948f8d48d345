using Engine;

/// <summary>Opens the web page about the use of the player's data.</summary>
public sealed class PrivacyUtility : Component
{
    public MenuComponent button = null!;

    /// <summary>
    /// The address of the web page. If empty, other code must determine it and call <see cref="OpenUrl"/> or <see cref="OnFailure"/>.
    /// </summary>
    public string url = "";

    private bool urlOpened;

    /// <summary>Called when the item is clicked. Disables the item until the address is available.</summary>
    public void OpenDataPrivacyUrl()
    {
        button.IsInteractable = false;
        if (url.Length > 0) OpenUrl(url);
    }

    public void OpenUrl(string address)
    {
        button.IsInteractable = true;
        // The page is opened only once, even if the item is clicked several times.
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
