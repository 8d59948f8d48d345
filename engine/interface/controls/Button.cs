using System;

namespace Engine;

/// <summary>Does something when it is clicked, or confirmed while selected.</summary>
public class Button : Selectable, ISubmitListener, IPointerClickListener
{
    [Serialized] private WiredCalls wired = new();

    /// <summary>What the scene wants to happen; it comes before the listeners.</summary>
    public WiredCalls Wired => wired;

    /// <summary>The listeners in the order in which they were added.</summary>
    public event Action? Clicked;

    /// <summary>Clicks the button as the player would; nothing happens while it is not interactable.</summary>
    public void Click()
    {
        if (!IsActiveAndEnabled || !IsInteractable) return;
        if (wired.calls.Count > 0) wired.Invoke();
        Clicked.CallEach();
    }

    public virtual void OnSubmit(InterfaceEvent data) => Click();

    public virtual void OnPointerClick(PointerEvent data)
    {
        if (data.Button == MouseControl.LeftButton) Click();
    }
}
