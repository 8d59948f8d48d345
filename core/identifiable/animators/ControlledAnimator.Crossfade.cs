using Engine;

namespace QuenbyCore.Identifiable;

public partial class ControlledAnimator
{
    /// <summary>
    /// A transition that was in progress when the game was saved. The duration is a fraction of the source state's length.
    /// </summary>
    public readonly record struct Crossfade(int state, float duration, int layer, float normalizedTime)
    {
        public void Play(Animator animator) => animator.CrossFade(state, duration, layer, normalizedTime);
    }
}
