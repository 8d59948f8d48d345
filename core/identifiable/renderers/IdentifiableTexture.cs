using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Gives a texture an identifier in its scene, so that other components can refer to it.</summary>
public sealed class IdentifiableTexture : IdentifiableBehaviour
{
    public Texture? texture;

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNull(texture);
}
