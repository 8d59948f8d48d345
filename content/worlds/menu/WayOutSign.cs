using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Shows the key or button that leads on without a search. Who points needs none.</summary>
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

    /// <summary>It belongs to the pool.</summary>
    private void GiveBack()
    {
        if (sign.Exists()) PoolManager.Free(sign);
        sign = null;
    }
}
