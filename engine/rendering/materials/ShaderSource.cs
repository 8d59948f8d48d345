using System.Collections.Generic;

namespace Engine;

/// <summary>A shader file as read: its name, properties with their defaults, passes and text.</summary>
internal sealed class ShaderSource
{
    public string Name { get; private set; } = "";
    public int Queue { get; private set; } = RenderQueue.Geometry;
    public HashSet<int> Declared { get; } = [];
    public ShaderValues Defaults { get; } = new();
    public Dictionary<string, string> Tags { get; } = [];
    public List<string> Passes { get; } = [];

    public static ShaderSource Parse(string file, string text) => new() { Name = file };
}
