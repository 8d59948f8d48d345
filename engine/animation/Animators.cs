namespace Engine;

internal static class Animators
{
    private static readonly RunningList<Component> Running = new();

    static Animators() => CleanStart.Register(Running.Clear);

    public static void Add(Component player) => Running.Add(player);
    public static void Remove(Component player) => Running.Remove(player);

    /// <summary>Evaluates the animators in physics mode. Called in each physics step, after the components' own callbacks.</summary>
    public static void StepPhysics() => Running.Call(static player =>
    {
        if (player is Animator { UpdateMode: AnimatorUpdateMode.Physics } animator) animator.StepPhysics();
    });

    /// <summary>
    /// Updates the clip players and all animators; called once per frame. Animators in physics mode aren't advanced here. Animators that
    /// are activated during the update show their pose in the same frame.
    /// </summary>
    public static void Advance() => Running.Call(
        static player =>
        {
            if (player is Animator animator) animator.AdvanceFrame();
            else ((ClipPlayer)player).Advance(Time.Delta);
        },
        static player => (player as Animator)?.ShowPose());
}
