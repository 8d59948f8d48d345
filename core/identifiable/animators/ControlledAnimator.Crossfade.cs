using Engine;

namespace QuenbyCore.Identifiable;

public partial class ControlledAnimator
{
    /// <summary>A transition that a loaded state had not finished. The duration is a fraction of the state that is left.</summary>
    public readonly record struct Crossfade(int state, float duration, int layer, float normalizedTime)
    {
        public void Play(Animator animator) => animator.CrossFade(state, duration, layer, normalizedTime);
    }
}
