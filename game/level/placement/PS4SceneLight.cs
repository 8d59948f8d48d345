using System;
using System.Collections.Generic;
using Engine;

/// <summary>Sets the colour of the gamepad's light according to the current world.</summary>
public sealed class PS4SceneLight : Component
{
    /// <summary>Fraction of the colour gradient that passes per second.</summary>
    public float speed = 0.1f;

    public List<SceneLight> lights = [];

    private SceneLight? currentLight;
    private float t;
    private float lastTime;

    protected override void OnStart()
    {
        // The light also stays on during scene transitions.
        Transform.SetParent(ManagerRoot.PersistentRoot);
        SceneManager.OnStateChanged += HandleSceneState;
    }

    protected override void OnDestroyed() => SceneManager.OnStateChanged -= HandleSceneState;

    protected override void OnFrame()
    {
        if (currentLight is { world: World.None } && SceneManager.QueuedEntryPoint is { } next) Select(SceneManager.GetWorld(next));
        if (Time.Now - lastTime < 1f) return;
        lastTime = Time.Now;
        t += speed;
        if (currentLight is { levelGradient: { } gradient }) InputManager.SetControllerLight(gradient.Evaluate(Math.Min(t, 1f)));
        if (t >= 1f) t = 0f;
    }

    private void HandleSceneState(SceneManager.SceneState state)
    {
        if (state == SceneManager.SceneState.IntermediateSceneReady) Select(World.None);
        else if (state == SceneManager.SceneState.TargetSceneStart) Select(SceneManager.World);
    }

    private void Select(World world) => currentLight = lights.FindLast(light => light.world == world) ?? currentLight;

    [Serializable]
    public sealed class SceneLight
    {
        public World world;
        public Gradient levelGradient = new();
    }
}
