using Engine;
using QuenbyCore.Identifiable;

/// <summary>Lets an interpolator control the weight of an animator layer.</summary>
public sealed class AnimatorLayerInterpolatee : Component, ITInterpolatee
{
    public ControlledAnimator? animator;
    public string layerName = "";

    private int layerIndex = -1;

    public float T
    {
        get => animator.OrNull()?.GetLayerWeight(LayerIndex) ?? 0f;
        set => animator.OrNull()?.SetLayerWeight(LayerIndex, value);
    }

    // The layer's index is determined on first use, because a tween may need the index before this object is initialized.
    private int LayerIndex => layerIndex >= 0 ? layerIndex : layerIndex = animator!.animator.OrNull()?.GetLayerIndex(layerName) ?? -1;

    protected override void OnReset() => FindAnimator();
    protected override void OnCreated() => FindAnimator();

    private void FindAnimator()
    {
        if (!animator.Exists()) animator = Get<ControlledAnimator>();
    }
}
