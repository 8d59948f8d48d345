namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The levels with two operands; what binds looser comes first.</summary>
internal enum Precedence
{
    None,
    LogicalOr,
    LogicalAnd,
    BitwiseOr,
    BitwiseXor,
    BitwiseAnd,
    Equality,
    Relation,
    Sum,
    Product,
}
