using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// An entry of the launcher that can be clicked. The first click on a news card selects the card, the second one opens it.
/// </summary>
public sealed class ClickableItem : Component, IPointerClickListener, ISubmitListener
{
    [Serialized] internal ButtonClickedEvent _onClick = new();

    public ButtonClickedEvent OnClick => _onClick;

    public void OnPointerClick(PointerEvent data)
    {
        if (data.Button == MouseControl.LeftButton) Navigation.TryClick(Object);
    }

    public void OnSubmit(InterfaceEvent data) => Press();

    public void WasClicked(SceneObject clicked)
    {
        if (!ReferenceEquals(clicked, Object)) return;
        if (Get<SelectableItem>() is not null && !ReferenceEquals(Navigation.Selection, Object)) Navigation.TrySelect(Object);
        else Press();
    }

    public void Press() => _onClick.Invoke();

    protected override void OnCreated() => Navigation.WasClicked += WasClicked;

    /// <summary>The actions for a click: those configured in the layout, then the listeners added by code.</summary>
    [Serializable]
    public sealed class ButtonClickedEvent
    {
        [Serialized] internal WiredCalls wired = new();
        private Action? listeners;

        public void AddListener(Action listener) => listeners += listener;

        public void Invoke()
        {
            wired.Invoke();
            listeners.CallEach();
        }
    }
}
