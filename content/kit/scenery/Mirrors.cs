using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds reflections to water.</summary>
public static class Mirrors
{
    private const string Tag = "Mirror";

    /// <summary>
    /// Makes the room's water reflect. Create the room's camera first. Only objects marked with <see cref="Mirrored"/> are reflected, so
    /// that the second rendering costs little.
    /// </summary>
    /// <param name="surface">Height of the water's surface.</param>
    /// <param name="sun">Direction to the sun or moon, which creates highlights on the water.</param>
    public static void Mirror(this Scenery scenery, float surface, Vector3 sun)
    {
        var eye = Lenses.Eye(scenery);
        var below = new SceneObject("Eye below the water").Add<Camera>();
        below.Orthographic = true;
        below.OrthographicSize = eye.OrthographicSize;
        below.Near = eye.Near;
        below.Far = eye.Far;
        below.LayerMask = eye.LayerMask;
        below.ClearColor = default;
        below.Order = -1f;
        below.Object.Add<CamZoomMirror>();
        var picture = below.Object.Add<CameraReplacementShader>();
        picture.replacementShader = Shader.Find("Level/Mirrored");
        picture.replacementTag = Tag;
        picture.globalVariableName = "_WATERMIRROR";
        var looks = below.Object.Add<EyeBelowWater>();
        (looks.eye, looks.surface) = (eye.Transform, surface);

        var shines = eye.Object.Add<CamDir>();
        shines.directionPointer = eye.Object.Below("Sun", Quaternion.Inverse(eye.Transform.Rotation) * sun).Transform;
    }

    /// <summary>
    /// Adds reflected stars to dark water at height 0. They don't move in the image when the camera does, because they are infinitely far
    /// away. Create the room's camera first.
    /// </summary>
    public static void StarsBelow(this Scenery scenery)
    {
        var eye = Lenses.Eye(scenery).Object;
        var sheet = eye.Below("Stars below", Vector3.Forward * (Views.Distance - 0.01f));
        sheet.Transform.Rotation = Quaternion.Euler(90f, 0f, 0f);
        sheet.Add<MeshFilter>().SharedMesh = Backdrops.Square("Stars", 0.5f);
        sheet.Add<MeshRenderer>().SharedMaterial = new Material("Level/StarsBelow") { Name = "Stars" };
        var fills = sheet.Add<QuadScaleToOrthographicCamera>();
        // The camera looks down at an angle on the horizontal plane with the reflected stars, so the plane must be longer than the view is
        // high.
        (fills.mode, fills.scaleFactor) = (QuadScaleToOrthographicCamera.Mode.Stretch, 1.05f / MathF.Sin(Angles.ToRadians(Views.Pitch)));
    }

    /// <summary>Makes an object and its children visible in the reflections of the water.</summary>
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
