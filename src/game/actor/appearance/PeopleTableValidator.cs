/*
 * Cross-checks the names and array lengths that drawing code later uses as dictionary keys,
 * indexes and part files, so that a bad entry becomes a line of text instead of an exception or an
 * empty drawing. FindFaults walks the tables in order, and the Check methods build field paths on
 * the way down. Their checks end in AddFault, which prefixes the current file name, so that name
 * must change before the checks of another table begin. Faults accumulate and the file name isn't
 * set back, so an instance serves a single FindFaults call.
 */
namespace actor;

/// <summary>Validates all tables of people and their parts. Reports all mistakes at once, with file, person and field.</summary>
internal sealed class PeopleTableValidator(PeopleTable table, PartBox parts)
{
    private readonly List<string> _faults = [];
    private string _file = "people.json";

    public IReadOnlyList<string> FindFaults()
    {
        foreach ((string name, string[] shades) in table.Colours)
        {
            // PartBox picks a shade by the index of its suffix, 0 to 3, so a shorter array would
            // fail while drawing.
            Expect(shades.Length == 4, $"colours.{name}", "needs four shades: base, shade, light, outline");
        }
        CheckColors("defaults", table.Defaults);
        foreach ((string body, Dictionary<Expression, string[]> expressions) in table.Faces) CheckFaces($"faces.{body}", expressions);
        foreach (Person person in table.AllPeople())
        {
            // Ids must be unique across villagers, guests and examples together, since Find
            // returns the first match. Two people who share an id give two faults, one for each.
            Expect(table.AllPeople().Count(other => other.Id == person.Id) == 1, person.Id, "several people have this id");
            CheckPerson(person);
        }
        foreach (Costume costume in table.Costumes) CheckCostume(costume);
        _file = "looks.json";
        CheckLooks(table.Looks);
        // The faults of the part files come with their own path, so they bypass AddFault.
        return [.. _faults, .. new MoveTableValidator(table, parts).FindFaults(), .. parts.FindFaults()];
    }

    private void CheckLooks(LookTable looks)
    {
        foreach ((string id, string name, Look look) in looks.All)
        {
            if (table.Find(id) is { } person) CheckLook($"{id}.{name}", person.Body, look);
            else AddFault($"looks.{id}", "there is no person with this id");
        }
        foreach ((string place, Dictionary<string, string> looksInPlace) in looks.Places)
        {
            foreach ((string id, string name) in looksInPlace)
            {
                // Both must match: a look of this name that belongs to another person doesn't
                // count.
                bool exists = looks.All.Any(look => look.Person == id && look.Name == name);
                Expect(exists, $"places.{place}.{id}", $"there is no look '{name}'");
            }
        }
    }

    private void CheckPerson(Person person)
    {
        string id = person.Id, body = person.Body;
        // The painter indexes all three tables by body without a fallback, so a body missing from
        // just one of them is a fault.
        bool isKnownBody = table.Faces.ContainsKey(body) && table.HeadPlace.ContainsKey(body) && table.IconPlace.ContainsKey(body);
        Expect(isKnownBody, $"{id}.body", $"there is no body '{body}'");
        foreach ((string part, string replacement) in person.Swap)
        {
            // The replaced name must exist too. A misspelt one would match no part, and the swap
            // would silently do nothing.
            ExpectPart(part, $"{id}.swap", "head");
            ExpectPart(replacement, $"{id}.swap.{part}", "head");
        }
        // Wrapped as a look so that usual and alternative looks pass the same checks.
        var usualLook = new Look { Hair = person.Hair, Wear = person.Wear, Extras = person.Extras, Colours = person.Colours };
        CheckLook(id, body, usualLook);
    }

    /// <summary>
    /// Checks that the parts of a look exist for this kind of body. The names of hair and clothes begin with the letter of the body,
    /// as in <c>w-hair-bun-front</c>. Extras fit every body.
    /// </summary>
    private void CheckLook(string field, string body, Look look)
    {
        // Only the front is required. A missing back is drawn as empty text.
        if (look.Hair is { } hair) ExpectPart($"{body}-hair-{hair}-front", $"{field}.hair", "head");
        foreach (string clothing in look.Wear ?? []) ExpectPart($"{body}-{clothing}", $"{field}.wear", "body", "world");
        foreach (string extra in look.Extras ?? []) ExpectPart(extra, $"{field}.extras", "head", "world");
        CheckColors($"{field}.colours", look.Colours);
    }

    /// <summary>
    /// Checks a costume. Only the player character wears costumes, so the names of their parts begin with w, for a woman.
    /// </summary>
    private void CheckCostume(Costume costume)
    {
        string field = $"costume {costume.Id}";
        if (costume.Worn == CostumeLayer.Hair) ExpectPart($"w-{costume.Part}-front", $"{field}: part", "head");
        else ExpectPart($"w-{costume.Part}", $"{field}: part", "body");
        // CostumeIcon reads exactly these three by index.
        Expect(costume.View.Length == 3, $"{field}: view", "needs three numbers: x, y, side");
        CheckColors($"{field}: colours", costume.Colours);
    }

    private void CheckFaces(string field, Dictionary<Expression, string[]> expressions)
    {
        // Goes through the enum, not the table, because only that reveals an expression that has
        // no entry.
        foreach (Expression expression in Enum.GetValues<Expression>())
        {
            Expect(expressions.ContainsKey(expression), field, $"{expression} is missing");
        }
        foreach ((Expression expression, string[] names) in expressions)
        {
            foreach (string name in names) ExpectPart(name, $"{field}.{expression}", "head");
        }
    }

    private void CheckColors(string field, Dictionary<string, string> colors)
    {
        foreach ((string placeholder, string color) in colors)
        {
            Expect(table.Defaults.ContainsKey(placeholder), $"{field}.{placeholder}", "there is no such colour placeholder");
            Expect(table.Colours.ContainsKey(color), $"{field}.{placeholder}", $"there is no colour '{color}'");
        }
    }

    /// <summary>
    /// The subfolders are alternatives: a part found in just one of them passes.
    /// </summary>
    private void ExpectPart(string part, string field, params ReadOnlySpan<string> subfolders) =>
        Expect(parts.Has(part, subfolders), field, $"there is no part '{part}'");

    private void Expect(bool isValid, string field, string fault)
    {
        if (!isValid) AddFault(field, fault);
    }

    private void AddFault(string field, string fault) => _faults.Add($"{_file}, {field}: {fault}");
}
