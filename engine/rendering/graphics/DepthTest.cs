namespace Engine;

internal enum DepthTest
{
    Always,
    LessOrEqual,
    Greater,
}
