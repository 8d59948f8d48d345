public sealed partial class SceneManager
{
    public enum LoadMode
    {
        /// <summary>Fades out, and in again in the next scene.</summary>
        DirectTransition = 0,

        /// <summary>Waits for the player on the map.</summary>
        UseLoadscreen = 1,
    }
}
