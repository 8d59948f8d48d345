public sealed partial class SceneManager
{
    public enum LoadMode
    {
        /// <summary>Fades out the current scene and fades in the next one.</summary>
        DirectTransition = 0,

        /// <summary>Shows the map and waits until the player wants to continue.</summary>
        UseLoadscreen = 1,
    }
}
