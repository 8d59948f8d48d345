/*
 * Keeps a render texture as large as the display, makes it the target of its own camera and
 * publishes it under a global shader name. OnFrame compares resolutions and rebuilds the texture
 * when they differ; OnPreRender copies the gameplay camera's size. Subscribers of OnRTRebuilt
 * learn when an earlier texture has been replaced.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Renders the scene a second time, with the same shader for all objects, into a texture that all other shaders can read.
/// </summary>
public sealed class CameraReplacementShader : Component
{
    public Shader? replacementShader;
    public string replacementTag = "";
    public TextureFormat rtfm = TextureFormat.RgbaHalf;
    public string globalVariableName = "_GlobalVariable";

    private readonly SafeAction onRTRebuilt = new();
    private RenderTexture? rt;
    private Camera? ownCamera;
    private Vector2Int lastResolution;

    public event Action OnRTRebuilt
    {
        add => onRTRebuilt.Subscribe(value);
        remove => onRTRebuilt.Unsubscribe(value);
    }

    public void SetupRenderTexture(int width, int height)
    {
        rt?.Destroy();
        rt = new RenderTexture(width, height, 24, rtfm) { Name = globalVariableName };
        ownCamera?.Target = rt;
        ShaderGlobals.SetTexture(globalVariableName, rt);
        // Comes last, so that handlers already find the new texture in the global shader property.
        onRTRebuilt.Invoke();
    }

    public void WriteCameraValues(Camera source, Camera destination) => destination.OrthographicSize = source.OrthographicSize;

    protected override void OnCreated()
    {
        ownCamera = Get<Camera>();
        if (replacementShader.Exists()) ownCamera?.SetReplacementShader(replacementShader, replacementTag);
        // Creates the texture at once instead of waiting for the first frame.
        OnFrame();
    }

    protected override void OnFrame()
    {
        var size = new Vector2Int(Display.Width, Display.Height);
        // A display size of zero keeps the existing texture and isn't remembered.
        if (size == lastResolution || size.x <= 0 || size.y <= 0) return;
        lastResolution = size;
        SetupRenderTexture(size.x, size.y);
    }

    protected override void OnPreRender()
    {
        if (ownCamera is not null && CameraManager.Exists) WriteCameraValues(CameraManager.Camera!, ownCamera);
    }

    protected override void OnDestroyed()
    {
        ShaderGlobals.SetTexture(globalVariableName, null);
        rt?.Destroy();
    }
}
