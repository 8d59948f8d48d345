namespace Engine;

/// <summary>All animators and clip players, evaluated together.</summary>
internal static class Animators
{
    private static readonly RunningList<Component> Running = new();

    static Animators() => CleanStart.Register(Running.Clear);

    public static void Add(Component player) => Running.Add(player);
    public static void Remove(Component player) => Running.Remove(player);

    /// <summary>In each physics step, after the components' own: animators in physics mode.</summary>
    public static void StepPhysics() => Running.Call(static player =>
    {
        if (player is Animator { UpdateMode: AnimatorUpdateMode.Physics } animator) animator.StepPhysics();
    });

    /// <summary>Phase 7: all others. Who is switched on meanwhile has to look right in this frame already.</summary>
    public static void Advance() => Running.Call(
        static player =>
        {
            if (player is Animator animator) animator.AdvanceFrame();
            else ((ClipPlayer)player).Advance(Time.Delta);
        },
        static player => (player as Animator)?.ShowPose());
}
