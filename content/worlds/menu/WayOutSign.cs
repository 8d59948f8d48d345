using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>
/// Shows the key or button that closes the notice board, but nothing for mouse and touch, which can press the button directly.
/// </summary>
public sealed class WayOutSign : Component
{
    private SceneObject? sign;

    protected override void OnStart()
    {
        InputManager.BindingSourceTypeChanged += Show;
        Show(InputManager.LastBindingSourceType);
    }

    protected override void OnDestroyed()
    {
        InputManager.BindingSourceTypeChanged -= Show;
        GiveBack();
    }

    private void Show(BindingSourceType source)
    {
        GiveBack();
        if (source is not (BindingSourceType.Key or BindingSourceType.Device)) return;
        sign = ButtonHintUtility.GetButtonHint(InputManager.MenuAction.Back);
        sign?.Transform.SetParent(Transform, keepWorldPlacement: false);
    }

    /// <summary>Releases the button icon to the pool.</summary>
    private void GiveBack()
    {
        if (sign.Exists()) PoolManager.Free(sign);
        sign = null;
    }
}
