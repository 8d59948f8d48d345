using Engine;

/// <summary>Opens a web page. Hidden on phones, where players use the store instead.</summary>
public sealed class URLMenuComponent : MenuComponent
{
    public string url = "";

    public static bool CanOpenWebsites() => !DeviceInfo.IsHandheld;

    public override void OnButtonClick()
    {
        var isInteractable = IsInteractable;
        base.OnButtonClick();
        if (isInteractable) Addresses.Open(url);
    }

    protected override void OnStart()
    {
        if (CanOpenWebsites() && url.Length > 0) base.OnStart();
        else Object.SetActive(false);
    }
}
