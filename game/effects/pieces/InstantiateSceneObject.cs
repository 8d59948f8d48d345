using Engine;

/// <summary>Puts one copy of a template into the scene, where the template lies.</summary>
public sealed class InstantiateSceneObject : Component
{
    public SceneObject? mySceneObject;

    protected override void OnStart()
    {
        if (mySceneObject.Exists()) mySceneObject.Copy();
    }
}
