using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Water that shows what stands above it, and the light of the sky.</summary>
public static class Mirrors
{
    private const string Tag = "Mirror";

    /// <summary>Makes a mirror of the room's water, once the room has its eye. It shows what is <see cref="Mirrored"/>, so that a second
    /// picture of the room costs little.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="surface">How high the water lies.</param>
    /// <param name="sun">The way to sun or moon, which lay their light on it.</param>
    public static void Mirror(this Scenery scenery, float surface, Vector3 sun)
    {
        var eye = Lenses.Eye(scenery);
        var below = new SceneObject("Eye below the water").Add<Camera>();
        (below.Orthographic, below.OrthographicSize, below.Near, below.Far) = (true, eye.OrthographicSize, eye.Near, eye.Far);
        (below.LayerMask, below.ClearColor, below.Order) = (eye.LayerMask, default, -1f);
        below.Object.Add<CamZoomMirror>();
        var picture = below.Object.Add<CameraReplacementShader>();
        (picture.replacementShader, picture.replacementTag, picture.globalVariableName) =
            (Shader.Find("Level/Mirrored"), Tag, "_WATERMIRROR");
        var looks = below.Object.Add<EyeBelowWater>();
        (looks.eye, looks.surface) = (eye.Transform, surface);

        var shines = eye.Object.Add<CamDir>();
        shines.directionPointer = eye.Object.Below("Sun", Quaternion.Inverse(eye.Transform.Rotation) * sun).Transform;
    }

    /// <summary>Stars that lie on dark water, at height 0. They are as far below as the sky is high: wherever one goes, they stay where
    /// they are in the picture. Once the room has its eye.</summary>
    public static void StarsBelow(this Scenery scenery)
    {
        var eye = Lenses.Eye(scenery).Object;
        var sheet = eye.Below("Stars below", Vector3.Forward * (Views.Distance - 0.01f));
        sheet.Transform.Rotation = Quaternion.Euler(90f, 0f, 0f);
        sheet.Add<MeshFilter>().SharedMesh = Backdrops.Square("Stars", 0.5f);
        sheet.Add<MeshRenderer>().SharedMaterial = new Material("Level/StarsBelow") { Name = "Stars" };
        var fills = sheet.Add<QuadScaleToOrthographicCamera>();
        // Lying down it has to reach farther than a picture is high.
        (fills.mode, fills.scaleFactor) = (QuadScaleToOrthographicCamera.Mode.Stretch, 1.05f / MathF.Sin(Angles.ToRadians(Views.Pitch)));
    }

    /// <summary>The room's water shows it, and all that belongs to it.</summary>
    public static SceneObject Mirrored(this SceneObject thing)
    {
        var parts = new List<Renderer>();
        thing.GetAllInChildren(parts, includeInactive: true);
        foreach (var part in parts)
        {
            if (part is not (MeshRenderer or SkinnedRenderer)) continue;
            var shown = part.Object.Add<SetShaderTag>();
            (shown.tagName, shown.tagValue) = (Tag, "Water");
        }

        return thing;
    }
}
