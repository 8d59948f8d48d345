using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Content;

/// <summary>Shows a plan of a whole room: the navmesh, the names of its machines and the wires between them.</summary>
internal static class RoomPlan
{
    /// <summary>Height above an object at which its wires start and end, so that they don't hide it.</summary>
    private static readonly Vector3 Above = Vector3.Up * 0.9f;

    private static readonly Color[] WireColors = [new(1f, 0.45f, 0.30f), new(0.40f, 0.85f, 1f), new(0.65f, 1f, 0.45f),
        new(1f, 0.85f, 0.35f), new(0.95f, 0.55f, 1f)];

    /// <summary>Replaces the level's camera with one that shows the whole room.</summary>
    public static void LookAtAll()
    {
        if (Camera.Main is { } usual) usual.Object.SetActive(false);
        var turn = Quaternion.Inverse(Views.Rotation);
        Vector3 min = Vector3.PositiveInfinity, max = -Vector3.PositiveInfinity;
        foreach (var corner in Navigation.Triangles.Corners)
        {
            var seen = turn * corner;
            (min, max) = (Vector3.Min(min, seen), Vector3.Max(max, seen));
        }

        var camera = new SceneObject("Plan") { Tag = "MainCamera" }.Add<Camera>();
        (camera.Orthographic, camera.Near, camera.Far) = (true, 1f, 200f);
        camera.OrthographicSize = Math.Max((max.y - min.y) * 0.5f, (max.x - min.x) * 0.5f / camera.Aspect) + 1.5f;
        // Glass needs an image of the scene behind it, which only the level's camera provides.
        camera.LayerMask &= ~(1 << GameLayers.Glass);
        camera.Transform.SetPlacement(Views.PlaceFor(Views.Rotation * ((min + max) * 0.5f)), Views.Rotation);
        camera.Object.Add<Labels>();
        DebugLines.Enabled = true;
    }

    /// <summary>Draws the navmesh, the wires between machines, and the machines' names into the next frame.</summary>
    public static void Draw()
    {
        if (SceneObject.FindFirst<Labels>() is not { } labels) return;
        Navigation.Draw();
        var nodes = new List<IActivationNode>();
        SceneObject.FindAll(nodes);
        for (var i = 0; i < nodes.Count; i++)
        {
            var from = (Component)nodes[i];
            var color = WireColors[i % WireColors.Length];
            var hasWires = false;
            foreach (var receiver in nodes[i].Receivers)
            {
                if (receiver is not Component to || !to.Exists()) continue;
                // Wires between parts of the same machine are not shown.
                SceneObject sender = SetAsSelectionBase.Of(from.Object), hearer = SetAsSelectionBase.Of(to.Object);
                if (ReferenceEquals(sender, hearer)) continue;
                hasWires = true;
                Wire(sender.Transform.Position + Above, hearer.Transform.Position + Above, color);
                labels.Named.Add(hearer);
            }

            if (hasWires) labels.Named.Add(SetAsSelectionBase.Of(from.Object));
        }
    }

    /// <summary>Draws a wire with an arrow at the receiver.</summary>
    private static void Wire(Vector3 from, Vector3 to, Color color)
    {
        var way = to - from;
        if (way.SqrLength < 0.01f) return;
        Vector3 ahead = way.Normalized * 0.3f, aside = Vector3.Cross(Vector3.Up, ahead) * 0.5f;
        DebugLines.Draw(from, to, color);
        DebugLines.Draw(to, to - ahead + aside, color);
        DebugLines.Draw(to, to - ahead - aside, color);
    }

    /// <summary>Writes names above objects. Names that would overlap are moved up.</summary>
    private sealed class Labels : Component
    {
        private readonly List<Rect> taken = [];

        public HashSet<SceneObject> Named { get; } = [];

        protected internal override void OnImmediateDraw()
        {
            var camera = Get<Camera>()!;
            taken.Clear();
            foreach (var thing in Named)
            {
                var at = camera.WorldToScreen(thing.Transform.Position + Above);
                var size = Immediate.BoxSize(thing.Name);
                var box = new Rect(at.x - size.x * 0.5f, camera.PixelHeight - at.y - size.y, size.x, size.y);
                while (taken.Exists(other => other.x < box.XMax && box.x < other.XMax && other.y < box.YMax && box.y < other.YMax))
                    box.y -= size.y;
                taken.Add(box);
                Immediate.Box(box, thing.Name);
            }
        }
    }
}
