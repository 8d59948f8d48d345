using System;

namespace Engine;

/// <summary>A control that runs an action when it is clicked, or confirmed while selected.</summary>
public class Button : Selectable, ISubmitListener, IPointerClickListener
{
    [Serialized] private WiredCalls wired = new();

    /// <summary>The actions defined in the scene. They run before the listeners of <see cref="Clicked"/>.</summary>
    public WiredCalls Wired => wired;

    /// <summary>Raised when the button is clicked.</summary>
    public event Action? Clicked;

    /// <summary>Clicks the button like the player would, if it is interactable.</summary>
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
