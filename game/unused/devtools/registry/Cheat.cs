using System.Reflection;

namespace QuenbyCore.Cheats;

/// <summary>A method that can be called by the cheat's name.</summary>
public readonly record struct Cheat(string Name, string Category, MethodInfo Method)
{
    public string Location => $"{Method.DeclaringType?.FullName}.{Method.Name}";

    public void Invoke() => Method.Invoke(null, null);
}
