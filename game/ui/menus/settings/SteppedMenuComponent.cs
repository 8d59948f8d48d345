using Engine;

/// <summary>
/// A menu item that shows one of several values. A click or a press to the right selects the next value, and a press to the left the
/// previous one.
/// </summary>
public abstract class SteppedMenuComponent : ConfigMenuComponent
{
    public TextElement? selectionText;
    public ControlledAudioSourceClip? selectorRight;
    public ControlledAudioSourceClip? selectorLeft;

    public abstract void Advance(bool right);

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (!IsInteractable) return;
        Advance(right: true);
        selectable?.Select();
    }

    public override bool OnMove(Vector2 axis)
    {
        if (axis.x == 0f) return false;
        if (IsInteractable) Advance(axis.x > 0f);
        return true;
    }

    protected void Sound(bool right) => (right ? selectorRight : selectorLeft).SafePlay();
}
