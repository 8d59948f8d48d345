/*
 * Turns text into tokens in a single pass from left to right. TryGetToken skips white space and
 * lets the first character choose the reader. A reader starts at index and, if it succeeds, leaves
 * index just past its token, while the token keeps the start position. Apart from this index,
 * which the caller owns, there is no state. Operators take two characters where they can, so "<="
 * is never split.
 */
using System.Collections.Generic;

namespace QuenbyCore.PlayScript;

/// <summary>Splits the text of an expression into tokens, on demand.</summary>
public static class Tokenizer
{
    private const string NumberOrName = "digit or identifier-start";

    /// <summary>
    /// Nothing is read until the result is enumerated, so errors surface there and not at the call.
    /// TokenStream reads one token ahead: for "1 + $" the exception comes when "+" is accepted.
    /// </summary>
    public static IEnumerable<Token> GetTokens(string input)
    {
        var index = 0;
        while (TryGetToken(input, ref index, out var token)) yield return token;
    }

    /// <summary>Reads the next token and moves past it. Returns false if only white space is left.</summary>
    public static bool TryGetToken(string input, ref int index, out Token token)
    {
        while (index < input.Length && IsWhiteSpaceCharacter(input[index])) index++;
        // The out value for the end of the text. The index must not be greater than the length on
        // entry, or the access below throws.
        token = default;
        if (index == input.Length) return false;
        // The last arm takes digits, letters and underscores, and rejects all other characters.
        token = input[index] switch
        {
            '?' => GetSign(TokenType.ThenTernaryOperator, "?", ref index),
            ':' => GetSign(TokenType.ElseTernaryOperator, ":", ref index),
            '^' => GetSign(TokenType.Xor, "^", ref index),
            '(' => GetSign(TokenType.OpenParenthesis, "(", ref index),
            ')' => GetSign(TokenType.CloseParenthesis, ")", ref index),
            '*' => GetSign(TokenType.Multiplication, "*", ref index),
            '+' => GetSign(TokenType.Plus, "+", ref index),
            ',' => GetSign(TokenType.Comma, ",", ref index),
            '-' => GetSign(TokenType.Minus, "-", ref index),
            '.' => GetSign(TokenType.Dot, ".", ref index),
            '%' => GetSign(TokenType.Modulo, "%", ref index),
            '!' => GetNotOrNotEquals(input, ref index),
            '&' => GetBitwiseAndOrLogicalAnd(input, ref index),
            '|' => GetBitwiseOrOrLogicalOr(input, ref index),
            '/' => GetDivideOrIntegerDivide(input, ref index),
            '<' => GetLessThanOrLessThanEqualsOrBitShiftLeft(input, ref index),
            '>' => GetGreaterThanOrGreaterThanEqualsOrBitShiftRight(input, ref index),
            '=' => GetEquals(input, ref index),
            _ => GetIntOrFloatOrIdentifierOrKeyword(input, ref index),
        };
        return true;
    }

    /// <summary>
    /// The two characters must be adjacent: "! =" gives Not and then fails at the single "=".
    /// </summary>
    public static Token GetNotOrNotEquals(string input, ref int index) =>
        GetOneOrTwoCharacterToken(input, ref index, '!', '=', TokenType.Not, TokenType.NotEquals);

    /// <summary>
    /// "&amp;&amp;&amp;" becomes LogicalAnd followed by BitwiseAnd, because the pair is taken
    /// first.
    /// </summary>
    public static Token GetBitwiseAndOrLogicalAnd(string input, ref int index) =>
        GetOneOrTwoCharacterToken(input, ref index, '&', '&', TokenType.BitwiseAnd, TokenType.LogicalAnd);

    public static Token GetBitwiseOrOrLogicalOr(string input, ref int index) =>
        GetOneOrTwoCharacterToken(input, ref index, '|', '|', TokenType.BitwiseOr, TokenType.LogicalOr);

    /// <summary>
    /// "//" is an operator here and doesn't start a comment.
    /// </summary>
    public static Token GetDivideOrIntegerDivide(string input, ref int index) =>
        GetOneOrTwoCharacterToken(input, ref index, '/', '/', TokenType.Division, TokenType.IntegerDivision);

    /// <summary>
    /// A second "=" or "&lt;" is taken along. In "a&lt;-1" the minus is neither, so it is left as
    /// the next token.
    /// </summary>
    public static Token GetLessThanOrLessThanEqualsOrBitShiftLeft(string input, ref int index) =>
        GetOneOrTwoTwoChoiceCharacterToken(input, ref index, '<', '=', '<', TokenType.LessThan, TokenType.LessThanOrEquals,
            TokenType.BitshiftLeft);

    public static Token GetGreaterThanOrGreaterThanEqualsOrBitShiftRight(string input, ref int index) =>
        GetOneOrTwoTwoChoiceCharacterToken(input, ref index, '>', '=', '>', TokenType.GreaterThan, TokenType.GreatherThanOrEquals,
            TokenType.BitshiftRight);

    /// <summary>Reads "==". A single "=" is an error, because the language has no assignment.</summary>
    public static Token GetEquals(string input, ref int index)
    {
        // Both characters are checked before index moves. For "a = b" the second check fails at
        // position 3, the space after the sign.
        Expect(input, index, '=');
        Expect(input, index + 1, '=');
        return GetSign(TokenType.Equals, "==", ref index);
    }

    /// <summary>
    /// Passes the same second character and type for both choices, so the first choice always
    /// matches.
    /// </summary>
    public static Token GetOneOrTwoCharacterToken(
        string input, ref int index, char first, char second, TokenType oneCharacterToken, TokenType twoCharacterToken) =>
        GetOneOrTwoTwoChoiceCharacterToken(input, ref index, first, second, second, oneCharacterToken, twoCharacterToken,
            twoCharacterToken);

    /// <summary>Reads an operator of one or two characters, the second of which must be one of the given ones.</summary>
    public static Token GetOneOrTwoTwoChoiceCharacterToken(
        string input, ref int index, char first, char secondA, char secondB, TokenType oneCharacterToken, TokenType twoCharacterTokenA,
        TokenType twoCharacterTokenB)
    {
        // Protects direct callers, who may pass an index at another character. From TryGetToken
        // this check always succeeds.
        Expect(input, index, first);
        var start = index++;
        var type = oneCharacterToken;
        // The length check comes first, so an operator at the end of the text is read as a single
        // character.
        if (index < input.Length && (input[index] == secondA || input[index] == secondB))
            type = input[index++] == secondA ? twoCharacterTokenA : twoCharacterTokenB;
        return Token.Create(type, input[start..index], start);
    }

    /// <summary>
    /// The first character alone decides. "2x" is therefore the number 2 followed by the identifier
    /// x.
    /// </summary>
    public static Token GetIntOrFloatOrIdentifierOrKeyword(string input, ref int index)
    {
        var first = CharacterAt(input, index, NumberOrName);
        if (IsDigitCharacter(first)) return GetIntOrFloat(input, ref index);
        return IsIdentifierCharacterStart(first) ? GetIdentifierOrKeyword(input, ref index)
            : throw new UnexpectedCharacterException(NumberOrName, first, index);
    }

    /// <summary>Reads a number. A dot belongs to it only if a digit follows.</summary>
    public static Token GetIntOrFloat(string input, ref int index)
    {
        var first = CharacterAt(input, index, "digit");
        if (!IsDigitCharacter(first)) throw new UnexpectedCharacterException("digit", first, index);
        var start = index;
        SkipDigits(input, ref index);
        // The length check must precede the look at index + 1. "1.5" is a float, "1." gives 1 and
        // a dot, and "2.5.1" gives 2.5, a dot and 1. Exponents aren't known: "1e5" gives 1 and the
        // identifier e5.
        if (index + 1 >= input.Length || input[index] != '.' || !IsDigitCharacter(input[index + 1]))
            return Token.Create(TokenType.IntLiteral, input[start..index], start);
        // Steps over the dot. The check above has made sure that at least one digit follows.
        index++;
        SkipDigits(input, ref index);
        return Token.Create(TokenType.FloatLiteral, input[start..index], start);
    }

    public static Token GetIdentifierOrKeyword(string input, ref int index)
    {
        var first = CharacterAt(input, index, "identifier-start");
        if (!IsIdentifierCharacterStart(first)) throw new UnexpectedCharacterException("identifier-start", first, index);
        var start = index;
        while (index < input.Length && IsIdentifierCharacter(input[index])) index++;
        var text = input[start..index];
        // Compares the whole word with its case, so "trueish" and "vector2" are plain identifiers.
        var type = text switch
        {
            "true" or "false" => TokenType.BooleanLiteral,
            "Vector2" => TokenType.Vector2,
            "Vector3" => TokenType.Vector3,
            "Vector4" => TokenType.Vector4,
            _ => TokenType.Identifier,
        };
        return Token.Create(type, text, start);
    }

    public static bool IsWhiteSpaceCharacter(char character) => char.IsWhiteSpace(character);
    public static bool IsDigitCharacter(char character) => char.IsDigit(character);
    /// <summary>
    /// Only ASCII letters count, so an accented letter can't be part of a name and is rejected as a
    /// character.
    /// </summary>
    public static bool IsLetterCharacter(char character) => char.IsAsciiLetter(character);
    public static bool IsIdentifierCharacterStart(char character) => character == '_' || IsLetterCharacter(character);
    public static bool IsIdentifierCharacter(char character) => IsDigitCharacter(character) || IsIdentifierCharacterStart(character);

    /// <summary>
    /// Doesn't look at the input. The caller must already have matched the text of the sign,
    /// because index moves by its length.
    /// </summary>
    private static Token GetSign(TokenType type, string sign, ref int index)
    {
        var token = Token.Create(type, sign, index);
        index += sign.Length;
        return token;
    }

    private static void SkipDigits(string input, ref int index)
    {
        while (index < input.Length && IsDigitCharacter(input[index])) index++;
    }

    private static void Expect(string input, int index, char expected)
    {
        var found = CharacterAt(input, index, expected.ToString());
        if (found != expected) throw new UnexpectedCharacterException(expected.ToString(), found, index);
    }

    /// <summary>
    /// Reports the end of the text as a tokenizer error with its position, where plain indexing
    /// would throw an IndexOutOfRangeException.
    /// </summary>
    private static char CharacterAt(string input, int index, string expected) =>
        index < input.Length ? input[index] : throw new UnexpectedEndOfInputException(expected, index);
}
