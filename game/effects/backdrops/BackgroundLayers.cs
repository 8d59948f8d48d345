using Engine;

/// <summary>Moves the layers of a backdrop at different speeds relative to the camera, which creates a parallax effect.</summary>
public sealed class BackgroundLayers : Component
{
    /// <summary>The camera whose position moves the layers. Defaults to the gameplay camera.</summary>
    public Transform? mainCamera;

    public Transform foreLayer = null!;
    public Transform foreLayer2 = null!;
    public Transform foreLayer3 = null!;
    public Transform nearNearLayer = null!;
    public Transform nearLayer = null!;
    public Transform middleLayer = null!;
    public Transform farLayer = null!;

    /// <summary>Speeds of the nearest, near, middle and far layer: 1 moves with the world, 0 with the camera.</summary>
    public Vector4 LayerSpeeds = new(0.9f, 0.8f, 0.5f, 0.2f);

    /// <summary>Speeds of the three foreground layers. The fourth value isn't used.</summary>
    public Vector4 LayerSpeeds2 = new(1.5f, 2f, 0f, 0f);

    [ReadOnly] public Vector2 viewCamPos;

    public void UpdateParallax() => PositionLayers();

    public void PositionLayers()
    {
        if (!mainCamera.Exists()) return;
        viewCamPos = mainCamera.InverseTransformPoint(Vector3.Zero);
        Place(foreLayer, LayerSpeeds2.x);
        Place(foreLayer2, LayerSpeeds2.y);
        Place(foreLayer3, LayerSpeeds2.z);
        Place(nearNearLayer, LayerSpeeds.x);
        Place(nearLayer, LayerSpeeds.y);
        Place(middleLayer, LayerSpeeds.z);
        Place(farLayer, LayerSpeeds.w);
    }

    protected override void OnStart()
    {
        if (!mainCamera.Exists()) mainCamera = CameraManager.Transform;
    }

    protected override void OnFrame() => PositionLayers();

    private void Place(Transform layer, float share) =>
        layer.LocalPosition = new Vector3(viewCamPos.x * share, viewCamPos.y * share, layer.LocalPosition.z);
}
