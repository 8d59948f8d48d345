using QuenbyCore.Assets;

public sealed partial class SceneManager
{
    /// <summary>One change of the scene.</summary>
    public sealed class SceneTransition
    {
        public SceneTransition(SceneMapping? from, SceneMapping to, LoadMode loadMode, bool doSave)
        {
            From = from;
            To = to;
            LoadMode = loadMode;
            // Only what leads on in the game is a place to continue.
            DoSave = doSave && IsLevelInGameWorld(to.ToSceneIdentifier());
        }

        public SceneMapping? From { get; }
        public SceneMapping To { get; }
        public LoadMode LoadMode { get; }
        public bool DoSave { get; }
    }
}
