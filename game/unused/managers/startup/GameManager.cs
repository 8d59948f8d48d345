using System.Collections;
using Engine;

/// <summary>
/// Plays two scenes in turn, "Movie" and "Stage", each until somebody says that it has ended. The game has no such scenes: it is led from
/// one to the next by <see cref="SceneManager"/>.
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
