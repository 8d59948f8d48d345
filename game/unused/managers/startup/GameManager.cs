using System.Collections;
using Engine;

/// <summary>
/// Alternates between two scenes, "Movie" and "Stage", each until <see cref="GoNextPhase"/> is called. Unused, because the game has no such
/// scenes.
/// </summary>
public sealed class GameManager : Component
{
    private static bool condition_wait_;

    static GameManager() => CleanStart.Register(static () => condition_wait_ = false);

    public static void GoNextPhase() => condition_wait_ = false;

    protected override void OnCreated() => Scenes.Keep(Object);

    protected override IEnumerator OnStartRoutine()
    {
        while (true)
        {
            foreach (var phase in (string[])["Movie", "Stage"])
            {
                Scenes.Load(phase);
                condition_wait_ = true;
                while (condition_wait_) yield return null;
            }
        }
    }
}
