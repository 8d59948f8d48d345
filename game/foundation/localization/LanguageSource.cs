using System;
using System.Collections.Generic;
using Engine;

/// <summary>Table of texts in several languages. A text is identified by "Category/Name" or only by its name.</summary>
public sealed class LanguageSource : DataAsset
{
    [Serialized] private List<string> languages = [];
    [Serialized] private List<Term> terms = [];

    private Dictionary<string, Term>? byName;

    /// <summary>The categories in the order of their first terms.</summary>
    public IEnumerable<string> Categories
    {
        get
        {
            var seen = new HashSet<string>();
            foreach (var term in terms)
                if (term.name.LastIndexOf('/') is > 0 and var end && seen.Add(term.name[..end])) yield return term.name[..end];
        }
    }

    public bool Contains(string term) => ByName.ContainsKey(term);

    /// <summary>Returns the text in a language, or null if there is no translation.</summary>
    public string? Get(string term, string language) =>
        ByName.TryGetValue(term, out var found) && languages.IndexOf(language) is >= 0 and var column && column < found.texts.Count
            ? found.texts[column] : null;

    public void Set(string term, string language, string text)
    {
        if (!ByName.TryGetValue(term, out var found))
        {
            terms.Add(found = new Term { name = term });
            ByName.Add(term, found);
        }

        var column = languages.IndexOf(language);
        if (column < 0)
        {
            column = languages.Count;
            languages.Add(language);
        }

        while (found.texts.Count <= column) found.texts.Add("");
        found.texts[column] = text;
    }

    private Dictionary<string, Term> ByName
    {
        get
        {
            if (byName is not null) return byName;
            byName = new Dictionary<string, Term>(StringComparer.Ordinal);
            foreach (var term in terms) byName[term.name] = term;
            return byName;
        }
    }

    /// <summary>A text and its translations, in the order of the table's languages.</summary>
    [Serializable]
    private sealed class Term
    {
        public string name = "";
        public List<string> texts = [];
    }
}
