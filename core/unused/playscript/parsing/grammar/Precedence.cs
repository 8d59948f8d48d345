namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The precedence levels of the binary operators, from lowest to highest.</summary>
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
