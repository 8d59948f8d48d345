using System.Collections.Generic;

namespace Engine;

/// <summary>Draws one image for a camera, from culling to the last callback.</summary>
internal sealed class CameraPicture
{
    private readonly List<Renderer> visible = [];
    private readonly List<CommandBuffer> buffers = [];
    private readonly DrawList list = new();
    private readonly BufferRun run = new();

    /// <param name="picture">The texture to draw into.</param>
    /// <param name="tells">Whether objects are notified when they become visible. False for additional images between two frames.</param>
    /// <param name="paints">Whether to draw the image. If false, the image won't be visible to anyone, and only the callbacks are
    /// called.</param>
    public void Draw(Camera camera, RenderTexture picture, bool tells, bool paints)
    {
        DrawCallbacks.TellEnabled(camera.Object, Callbacks.PreCull, static c => c.OnPreCull());
        var frustum = new Frustum(camera.Projection * camera.DrawnWorldToCamera);
        visible.Clear();
        Visibility.Cull(in frustum, camera.LayerMask, visible, tells);
        foreach (var renderer in visible)
            if (!renderer.IsDestroyed && renderer.Object.HearsWillRender)
                DrawCallbacks.Tell(renderer.Object, Callbacks.WillRender, static c => c.OnWillRender());
        DrawCallbacks.TellEnabled(camera.Object, Callbacks.PreRender, static c => c.OnPreRender());
        // A callback may have destroyed the camera or its target.
        if (camera.IsDestroyed || picture.IsDestroyed) return;
        var layer = camera.Get<PostLayer>() is { IsActiveAndEnabled: true } found ? found : null;
        var still = paints && Graphics.IsOpen ? DrawLevel(camera, picture, layer) : null;
        Run(camera, CameraEvent.BeforeImageEffects, picture);
        if (paints) layer?.Run(camera, picture, still);
        Run(camera, CameraEvent.AfterImageEffects, picture);
        TellImage(camera, picture);
        VideoPlayers.DrawOver(camera, picture);
        DrawCallbacks.TellEnabled(camera.Object, Callbacks.PostRender, static c => c.OnPostRender());
    }

    /// <returns>The static scenery whose cached image was drawn, or null if all objects were drawn individually.</returns>
    private StillScenery? DrawLevel(Camera camera, RenderTexture picture, PostLayer? layer)
    {
        // Read again, because the last callback may have rotated or zoomed the camera.
        Matrix4x4 view = camera.DrawnWorldToCamera, projection = camera.Projection;
        var still = StillScenery.For(camera, picture, layer, ref view, ref projection);
        list.Begin(camera);
        still?.Ground.Begin(camera);
        foreach (var renderer in visible)
        {
            try
            {
                if (renderer.IsActiveAndEnabled && IsWanted(camera, renderer))
                    renderer.Collect(still is not null && renderer.Still.IsKept ? still.Ground : list);
            }
            catch (System.Exception error)
            {
                // The renderer is disabled, because it would otherwise log the same error in every frame.
                EngineLog.Exception(error, renderer);
                renderer.Enabled = false;
            }
        }

        list.Finish();
        still?.Ground.Finish();

        Drawing.Current.Begin(FrameValues.Of(in view, in projection, picture.Width, picture.Height));
        DrawState.SetOffset(picture.Height);
        if (camera.Clear != CameraClear.Nothing)
            Painter.Clear(true, camera.Clear == CameraClear.Color && still is null, camera.ClearColor, 1f);
        still?.Lay(picture, list, projection * view);
        Painter.Draw(list, 0, list.SolidCount, camera.ReplacementShader, camera.ReplacementTag);
        if (camera.ReplacementShader is null) DrawProjectors(camera, picture, projection * view, still?.Ground);
        if (still is not null) still.Finish(picture);
        else if (layer is { CutEdges: true }) CutEdges.Draw(picture);
        Painter.Draw(list, list.SolidCount, list.Count, camera.ReplacementShader, camera.ReplacementTag);
        DebugLines.DrawAll();
        Canvases.DrawIn(camera);
        if ((camera.DepthTexture & DepthTextureMode.Depth) != 0) DepthCopy.Publish(picture);
        return still;
    }

    /// <summary>
    /// Whether the camera draws a renderer at all. Renderers that a replacement shader leaves out don't need to be prepared.
    /// </summary>
    private static bool IsWanted(Camera camera, Renderer renderer)
    {
        if (camera.ReplacementShader is not { } replacement || camera.ReplacementTag.Length == 0) return true;
        foreach (var material in renderer.ShownMaterials)
            if (material.Exists() && Painter.ShaderFor(material, replacement, camera.ReplacementTag) is not null) return true;
        return false;
    }

    private void DrawProjectors(Camera camera, RenderTexture picture, in Matrix4x4 viewProjection, DrawList? ground)
    {
        var size = new Vector2Int(picture.Width, picture.Height);
        foreach (var projector in Projector.Active)
        {
            if ((1 << projector.Object.Layer & camera.LayerMask) == 0 || projector.IsDestroyed) continue;
            projector.Draw(list, in viewProjection, size);
            if (ground is not null) projector.Draw(ground, in viewProjection, size);
        }
    }

    private void Run(Camera camera, CameraEvent when, RenderTexture picture)
    {
        buffers.Clear();
        camera.GetCommandBuffers(when, buffers);
        foreach (var buffer in buffers)
        {
            run.Begin(picture);
            try
            {
                buffer.Run(run);
            }
            catch (System.Exception error)
            {
                // Removed, because it would otherwise log the same error in every frame.
                EngineLog.Exception(error, camera);
                camera.RemoveCommandBuffer(when, buffer);
            }

            run.End();
        }
    }

    private static void TellImage(Camera camera, RenderTexture picture)
    {
        var components = camera.Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.IsActiveAndEnabled || (CallbackMap.Of(component.GetType()) & Callbacks.RenderImage) == 0) continue;
            var source = TemporaryTextures.Get(picture.Width, picture.Height, 0, picture.Format, picture.Filter);
            ImageCopy.Copy(picture, source);
            try
            {
                component.OnRenderImage(source, picture);
            }
            catch (System.Exception error)
            {
                EngineLog.Exception(error, component);
            }

            TemporaryTextures.Return(source);
        }
    }
}
