/*
 * Draws a material over a camera's image through a command buffer attached to one of the camera's
 * events. SetRunning attaches the buffer, and Initialize builds it on first use together with a
 * private copy of the material. Dispose detaches and releases both, so the next use starts afresh.
 * Enabling, disabling and a change of screen size drive this cycle.
 */
using Engine;

/// <summary>An effect on a camera's image. The camera manager finds the effect by its type.</summary>
public sealed class ShaderImageEffect : Component
{
    private const string Copy = "_ImageEffectTexture";

    public ImageEffectType type;

    /// <summary>Defaults to the camera on the same object.</summary>
    public Camera? camera;

    /// <summary>The material of the effect. Has priority over <see cref="shader"/>.</summary>
    public Material? material;
    public Shader? shader;
    public CameraEvent cameraEvent = CameraEvent.AfterImageEffects;

    /// <summary>Whether to copy the image first, so that the material can read it as "_MainTex" while drawing over it.</summary>
    public bool copySourceToMainTex;

    private CameraEvent currentCameraEvent;
    private Material? currentMaterial;
    private CommandBuffer? commandBuffer;

    public bool ShouldRun => CanGetMaterial;
    public bool CanGetMaterial => IsUsable(material.OrNull()?.Shader) || IsUsable(shader);

    public void SetRunning(bool run)
    {
        if (!run || !CanGetMaterial || !Initialize())
        {
            Dispose();
            return;
        }

        // Removing the buffer first keeps repeated calls from attaching it twice. The removal uses
        // the remembered event, because cameraEvent may have been changed since.
        camera!.RemoveCommandBuffer(currentCameraEvent, commandBuffer!);
        camera.AddCommandBuffer(currentCameraEvent = cameraEvent, commandBuffer!);
    }

    public void SetFloat(int propertyId, float value)
    {
        // Builds the material if necessary, so a value can be set before the effect is attached to
        // the camera.
        if (!Initialize()) return;
        if (currentMaterial!.HasProperty(propertyId)) currentMaterial.SetFloat(propertyId, value);
        else this.Error("Property {0} is not present on {1}", propertyId, currentMaterial.Name);
    }

    public float GetFloat(int propertyId) => Initialize() ? currentMaterial!.GetFloat(propertyId) : 0f;

    public void Dispose()
    {
        // The buffer doubles as the sign that the effect is initialized, which makes a second call
        // harmless.
        if (commandBuffer is null) return;
        if (camera.Exists()) camera.RemoveCommandBuffer(currentCameraEvent, commandBuffer);
        commandBuffer.Dispose();
        commandBuffer = null;
        currentMaterial?.Destroy();
        currentMaterial = null;
    }

    protected override void OnStart()
    {
        ScreenManager.OnScreenSizeChanged += HandleSizeChanged;
        CameraManager.Register(this);
    }

    protected override void OnEnabled() => SetRunning(true);
    protected override void OnDisabled() => Dispose();
    protected override void OnDestroyed() => ScreenManager.OnScreenSizeChanged -= HandleSizeChanged;

    private static bool IsUsable(Shader? shader) => shader is { IsSupported: true };

    // Recreates the copy of the image, because it must have the same size as the screen.
    private void HandleSizeChanged(int width, int height)
    {
        // A disabled effect holds no buffer, and OnEnabled will build one.
        if (!IsActiveAndEnabled) return;
        Dispose();
        SetRunning(true);
    }

    private bool Initialize()
    {
        if (commandBuffer is not null) return true;
        if (!camera.Exists()) camera = Get<Camera>();
        if (camera is null)
        {
            this.Error("No Camera Found");
            return false;
        }

        if (!CanGetMaterial)
        {
            this.Error("No material/Supported Material and no Shader/Supported Shader.");
            return false;
        }

        // Works on a new material, so that SetFloat leaves the assigned one unchanged and Dispose
        // can destroy it. An unsupported shader in the material leads to the fallback shader.
        currentMaterial = IsUsable(material.OrNull()?.Shader) ? new Material(material!) : new Material(shader!);
        commandBuffer = new CommandBuffer { Name = type.ToString() };
        if (!copySourceToMainTex)
        {
            commandBuffer.Blit(RenderTarget.Nothing, RenderTarget.Camera, currentMaterial);
            return true;
        }

        // The order matters: the image is copied, drawn back through the material, and only then
        // is the copy released.
        commandBuffer.GetTemporary(Copy, -1, -1);
        commandBuffer.Blit(RenderTarget.Camera, Copy);
        commandBuffer.Blit(Copy, RenderTarget.Camera, currentMaterial);
        commandBuffer.ReleaseTemporary(Copy);
        return true;
    }
}
