using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Gives a texture a number in its scene, so that others can refer to it.</summary>
public sealed class IdentifiableTexture : IdentifiableBehaviour
{
    public Texture? texture;

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNull(texture);
}
