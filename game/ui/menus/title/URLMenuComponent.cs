using Engine;

/// <summary>Opens a web page. Phones have shops for that, and no such item.</summary>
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
