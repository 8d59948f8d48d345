using System;
using System.Collections.Generic;
using System.Numerics;
using System.Threading.Tasks;
using Vector2 = Engine.Vector2;

public sealed partial class MeshCulling
{
    /// <summary>
    /// Returns the triangles that are visible at the centre of at least one cell of the camera's image. The work is shared among the
    /// processor's cores.
    /// </summary>
    public HashSet<Triangle> GetClearTriangles(List<Triangle> triangles)
    {
        var regions = new List<Region> { new(0, 0, resolutionX, resolutionY) };
        for (var times = BitOperations.Log2((uint)Environment.ProcessorCount); times > 0; times--)
        {
            var halves = new List<Region>();
            foreach (var region in regions)
            {
                if (region.IsCell) halves.Add(region);
                else halves.AddRange([region.First, region.Second]);
            }

            regions = halves;
        }

        var found = new HashSet<Triangle>[regions.Count];
        Parallel.For(0, found.Length, i => Search(regions[i], triangles, found[i] = []));
        var all = new HashSet<Triangle>();
        foreach (var part in found) all.UnionWith(part);
        return all;
    }

    /// <summary>Searches a region for visible triangles, until all of them are known to be visible.</summary>
    private void Search(Region region, List<Triangle> triangles, HashSet<Triangle> visible)
    {
        Vector2 from = Place(region.X, region.Y), to = Place(region.X + region.Width, region.Y + region.Height);
        var kept = triangles.FindAll(triangle => triangle.InterSectsWith(from, to));
        if (kept.TrueForAll(visible.Contains)) return;
        if (!region.IsCell)
        {
            Search(region.First, kept, visible);
            Search(region.Second, kept, visible);
            return;
        }

        var middle = (from + to) * 0.5f;
        Triangle? front = null;
        foreach (var triangle in kept)
            if (triangle.Contains(middle) && (front is null || triangle.GetDepth(middle) < front.GetDepth(middle))) front = triangle;
        if (front is not null) visible.Add(front);
    }

    private Vector2 Place(int x, int y) => new((float)x / resolutionX, (float)y / resolutionY);

    /// <summary>A rectangular part of the image, measured in cells.</summary>
    private readonly record struct Region(int X, int Y, int Width, int Height)
    {
        public bool IsCell => Width <= 1 && Height <= 1;

        public Region First => Width < Height ? this with { Height = Height / 2 } : this with { Width = Width / 2 };
        public Region Second =>
            Width < Height ? this with { Y = Y + Height / 2, Height = Height / 2 } : this with { X = X + Width / 2, Width = Width / 2 };
    }
}
