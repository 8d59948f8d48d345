using QuenbyCore.Assets;

public sealed partial class SceneManager
{
    public sealed class SceneTransition
    {
        public SceneTransition(SceneMapping? from, SceneMapping to, LoadMode loadMode, bool doSave)
        {
            From = from;
            To = to;
            LoadMode = loadMode;
            // The game is saved only if the next scene is a level, because it can't be continued in other scenes.
            DoSave = doSave && IsLevelInGameWorld(to.ToSceneIdentifier());
        }

        public SceneMapping? From { get; }
        public SceneMapping To { get; }
        public LoadMode LoadMode { get; }
        public bool DoSave { get; }
    }
}
