/*
 * Walks through a method's IL and collects the members that its instructions name. MembersIn finds
 * each opcode in Codes, resolves its operand if that is a metadata token, and then skips the
 * operand. The skipped size must be exact, or operand bytes would be read as opcodes.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Reflection.Emit;

namespace Vimbrel.Content.Tests;

/// <summary>Reads the IL code of compiled methods.</summary>
internal static class Instructions
{
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    /// <summary>Returns all methods, fields and types to which the code of a method refers.</summary>
    public static HashSet<MemberInfo> MembersIn(MethodBase method)
    {
        var members = new HashSet<MemberInfo>();
        // A method without a body, such as an abstract one, gives an empty set.
        var bytes = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < bytes.Length;)
        {
            // The byte 0xFE starts a two-byte opcode: FE 01 becomes the key 0xFE01.
            var code = Codes[bytes[at] == 0xFE ? (short)(0xFE00 | bytes[at + 1]) : bytes[at]];
            at += code.Size;
            if (code.OperandType is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok)
                members.Add(method.Module.ResolveMember(BitConverter.ToInt32(bytes, at), method.DeclaringType!.GetGenericArguments(),
                    method.IsGenericMethod ? method.GetGenericArguments() : null)!);
            // A switch stores a count and that many offsets: three cases take 4 + 4 * 3 = 16
            // bytes.
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(bytes, at),
                _ => 4,
            };
        }

        return members;
    }
}
