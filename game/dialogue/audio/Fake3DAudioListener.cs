using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Simulates the position of a sound: the farther away the hero is, the quieter the audio source plays, and the sound is panned to the side
/// on which the source is, as seen from him.
/// </summary>
public sealed class Fake3DAudioListener : Component
{
    private const float SMALL_SPEED = 0.0001f;

    /// <summary>If null, the audio source on this object is used.</summary>
    public ControlledAudioSource audioSource = null!;

    /// <summary>Distance within which the source can be heard.</summary>
    public float radius = 5f;

    /// <summary>
    /// Maximum change per second of the linear volume. The curve in <see cref="interpolation"/> is applied to this volume afterwards.
    /// </summary>
    public float volumeSpeed = 1f;
    public ExtendedCurve interpolation = new(Interpolation.SineEaseIn);

    public bool panStereo;
    public float panningSpeed = 1f;

    private float volume;
    private float panning;
    private bool isPlayerWithinBounds;

    protected override void OnReset() => audioSource = Get<ControlledAudioSource>()!;

    protected override void OnStart()
    {
        volumeSpeed = MathF.Max(volumeSpeed, SMALL_SPEED);
        panningSpeed = MathF.Max(panningSpeed, SMALL_SPEED);
        audioSource.CachedAudioSource.SpatialBlend = 0f;
        isPlayerWithinBounds = PlayerManager.PlayerExists
            && Physics.CheckSphere(Transform.Position, radius, 1 << PlayerManager.Layer, TriggerRule.Report);

        var range = new SceneObject("3DAudioListenerTrigger") { Layer = GameLayers.PlayerCollidable };
        range.Transform.SetParent(Transform, keepWorldPlacement: false);
        var sphere = range.Add<SphereCollider>();
        (sphere.Radius, sphere.IsTrigger) = (radius, true);
        var contacts = range.Add<ColliderEvents>();
        contacts.TriggerEnter += OnEnter;
        contacts.TriggerExit += OnExit;
    }

    protected override void OnFrame()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists || !audioSource.Exists()) return;
        var toPlayer = PlayerManager.Position - Transform.Position;
        toPlayer.y = 0f;
        volume = MathUtility.MoveTowards(volume, 1f - MathUtility.Clamp01(toPlayer.Length / radius), volumeSpeed, Time.Delta);
        audioSource.Volume = interpolation.Get(volume);
        if (panStereo) Pan(toPlayer.Normalized);

        // This component is disabled while its sound can't be heard, and enabled again when the hero comes near.
        if (!isPlayerWithinBounds && volume <= 0f) Enabled = false;
    }

    /// <summary>Moves the sound to the right if the hero stands to the left of the source, and vice versa.</summary>
    private void Pan(Vector3 toPlayer)
    {
        panning = MathUtility.MoveTowards(panning, Vector3.Dot(toPlayer, CameraManager.FlatRotation * Vector3.Left), panningSpeed,
            Time.Delta);
        audioSource.CachedAudioSource.Pan = panning;
    }

    private void OnEnter(ColliderEvents range, Collider other)
    {
        isPlayerWithinBounds = true;
        Enabled = true;
    }

    private void OnExit(ColliderEvents range, Collider other) => isPlayerWithinBounds = false;
}
