/*
 * Orders the uniform kinds so that sorting puts both textures last.
 */
namespace Engine;

internal enum UniformKind
{
    Float,
    Int,
    Vector2,
    Vector3,
    Vector4,
    Matrix,
    Texture2D,
    Texture3D,
}
