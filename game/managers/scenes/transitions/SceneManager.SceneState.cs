public sealed partial class SceneManager
{
    /// <summary>Steps of a transition to another scene.</summary>
    public enum SceneState
    {
        None = 0,
        SceneTransitionActivation = 1,
        IntermediateSceneStartTransition = 2,
        IntermediateSceneLoad = 3,
        IntermediateSceneReady = 4,
        TargetSceneStartTransition = 5,
        TargetSceneLoad = 6,
        TargetSceneReady = 7,
        IntermediateSceneEndTransition = 8,
        TargetSceneStart = 9,
    }
}
